#include "tools/dbtoggle/mode_switch.h"

#include <QSysInfo>

namespace dbtoggle {

QString NETNAME()
{
    return QSysInfo::machineHostName();
}

} // namespace dbtoggle
