#include "apps/galvina/controls/uncalled.h"

#include <QGuiApplication>

namespace galvina {

bool Key_is_Ctrl_Down()
{
    return QGuiApplication::queryKeyboardModifiers().testFlag(Qt::ControlModifier);
}

bool Key_is_Shift_Down()
{
    return QGuiApplication::queryKeyboardModifiers().testFlag(Qt::ShiftModifier);
}

QColor BoolColor(bool flag, const QColor& whenSet, const QColor& otherwise)
{
    return flag ? whenSet : otherwise;
}

} // namespace galvina
