// How everything looks that Qt draws itself: one flat, calm style for every program of the suite.
#pragma once

#include <QColor>

class QApplication;

namespace windows {

void applyLook(QApplication& application); // first thing in main()

QColor accentColour(); // the focus, ticks and the chosen entry
QColor borderColour(); // around fields, buttons and frames

} // namespace windows
