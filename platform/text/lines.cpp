#include "platform/text/lines.h"

#include "platform/text/literals.h"

namespace text {

QStringList captionLines(QStringView text)
{
    QStringList lines;
    qsizetype start = 0;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const QChar c = text[i];
        if (c != u';' && c != u'\r' && c != u'\n')
            continue;
        lines += text.sliced(start, i - start).toString();
        if (c == u'\r' && i + 1 < text.size() && text[i + 1] == u'\n')
            ++i;
        start = i + 1;
    }
    lines += text.sliced(start).toString();
    return lines;
}

QStringList alertLines(QStringView text)
{
    QStringList lines;
    while (!text.trimmed().isEmpty()) {
        const qsizetype end = text.indexOf(u';');
        const QStringView line = text.first(end < 0 ? text.size() : end);
        lines += line.trimmed().isEmpty() ? u" "_s : line.toString();
        text = end < 0 ? QStringView() : text.sliced(end + 1);
    }
    return lines;
}

QString alertText(QString text)
{
    return text.replace(u"\r\n"_s, u";"_s);
}

} // namespace text
