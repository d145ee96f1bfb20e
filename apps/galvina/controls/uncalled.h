// Operations of this folder that nothing calls.
#pragma once

#include <QColor>

namespace galvina {

bool Key_is_Ctrl_Down(); // at this moment, not at the last event
bool Key_is_Shift_Down();
QColor BoolColor(bool flag, const QColor& whenSet, const QColor& otherwise);

} // namespace galvina
