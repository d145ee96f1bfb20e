// A text file of the suite as lines and as printed pages.
#pragma once

#include <QList>
#include <QStringView>

#include <vector>

namespace boxes {

// Lines end at CR, LF or CR LF, and a form feed begins a new page (an empty text = one page without lines).
std::vector<QList<QStringView>> pagesIn(QStringView text);

// The same with no page longer than `rows` lines.
std::vector<QList<QStringView>> printedPages(QStringView text, int rows);

} // namespace boxes
