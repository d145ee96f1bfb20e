#include "platform/boxes/text_pages.h"

#include "platform/text/code_page.h"

#include <algorithm>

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

std::vector<QStringList> textPages(QByteArrayView file)
{
    const QString all = text::decode(file);
    std::vector<QStringList> pages;
    for (const QList<QStringView>& page : pagesIn(all)) {
        QStringList& lines = pages.emplace_back();
        for (const QStringView line : page)
            lines += line.toString();
    }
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
