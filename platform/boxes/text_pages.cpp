#include "platform/boxes/text_pages.h"

namespace boxes {

std::vector<QList<QStringView>> pagesIn(QStringView text)
{
    std::vector<QList<QStringView>> pages;
    for (const QStringView page : text.split(u'\f')) {
        QList<QStringView> lines;
        for (QStringView line : page.split(u'\n')) {
            if (line.endsWith(u'\r') && line.end() != page.end())
                line.chop(1);
            if (line.contains(u'\r'))
                lines += line.split(u'\r');
            else
                lines += line;
        }
        if (lines.last().isEmpty()) // the end of the last line begins no further one
            lines.removeLast();
        pages.push_back(lines);
    }
    if (pages.size() > 1 && pages.back().isEmpty()) // nor does a form feed at the end begin a page
        pages.pop_back();
    return pages;
}

std::vector<QList<QStringView>> printedPages(QStringView text, int rows)
{
    std::vector<QList<QStringView>> result;
    for (const QList<QStringView>& page : pagesIn(text)) {
        qsizetype start = 0;
        do
            result.push_back(page.mid(start, rows));
        while ((start += rows) < page.size());
    }
    return result;
}

} // namespace boxes
