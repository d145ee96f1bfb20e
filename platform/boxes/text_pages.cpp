#include "platform/boxes/text_pages.h"

#include "platform/text/code_page.h"
#include "platform/text/literals.h"

#include <algorithm>

namespace boxes {

std::vector<QStringList> textPages(QByteArrayView file)
{
    QString all = text::decode(file);
    all.replace(u"\r\n"_s, u"\n"_s).replace(u'\r', u'\n');
    std::vector<QStringList> pages;
    for (const QString& page : all.split(u'\f')) {
        QStringList lines = page.split(u'\n');
        if (lines.last().isEmpty()) // the end of the last line begins no further one
            lines.removeLast();
        pages.push_back(lines);
    }
    if (pages.size() > 1 && pages.back().isEmpty()) // nor does a form feed at the end begin a page
        pages.pop_back();
    return pages;
}

std::vector<QStringList> printedPages(QByteArrayView file, int rows)
{
    std::vector<QStringList> result;
    for (const QStringList& page : textPages(file)) {
        qsizetype start = 0;
        do
            result.push_back(page.mid(start, rows));
        while ((start += rows) < page.size());
    }
    return result;
}

} // namespace boxes
