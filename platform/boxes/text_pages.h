// A text file of the suite as lines and as printed pages.
#pragma once

#include <QByteArray>
#include <QStringList>

#include <vector>

namespace boxes {

// Lines end at CR, LF or CR LF, and a form feed begins a new page (an empty text = one page without lines).
std::vector<QList<QStringView>> pagesIn(QStringView text);

// The same for bytes in code page 1250.
std::vector<QStringList> textPages(QByteArrayView file);

// The same with no page longer than `rows` lines.
std::vector<QStringList> printedPages(QByteArrayView file, int rows);

} // namespace boxes
