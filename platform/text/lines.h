// Where a text breaks into lines: captions, tooltips and message boxes.
#pragma once

#include <QStringList>

namespace text {

QStringList captionLines(QStringView text); // at ";", CR, LF and CR LF; empty lines stay

// ALERTBOX breaks at ";" alone; an empty line is one blank, and a blank rest adds no line.
QStringList alertLines(QStringView text);

// C__GRESKA and C__PORUKA hand their text to ALERTBOX with each CR LF made ";"; a lone CR or LF stays.
QString alertText(QString text);

} // namespace text
