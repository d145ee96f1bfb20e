// The name of the computer as its registry has it.
#include "tools/dbtoggle/mode_switch.h"

#include <qt_windows.h>

namespace dbtoggle {

namespace {

// As Windows has them; 0 = done.
LSTATUS REGOPENKEYEXA(HKEY parent, const char* path, DWORD options, REGSAM access, HKEY& key)
{
    return RegOpenKeyExA(parent, path, options, access, &key);
}

LSTATUS REGQUERYVALUEEXA(HKEY key, const char* value, DWORD& type, QByteArray& data, DWORD& size)
{
    return RegQueryValueExA(key, value, nullptr, &type, data.isEmpty() ? nullptr : LPBYTE(data.data()), &size);
}

LSTATUS REGCLOSEKEY(HKEY key)
{
    return RegCloseKey(key);
}

// Empty when there is no such key or value.
QString QUERYREGISTRY(HKEY rootKey, const char* path, const char* value)
{
    HKEY key = nullptr;
    if (REGOPENKEYEXA(rootKey, path, 0, KEY_QUERY_VALUE, key) != ERROR_SUCCESS)
        return {};
    DWORD type = 0, size = 0;
    QByteArray data;
    if (REGQUERYVALUEEXA(key, value, type, data, size) == ERROR_SUCCESS && size > 0) {
        data.resize(size);
        if (REGQUERYVALUEEXA(key, value, type, data, size) != ERROR_SUCCESS)
            data.clear();
    }
    REGCLOSEKEY(key);
    return QString::fromLocal8Bit(data.constData()); // up to its closing zero
}

} // namespace

QString NETNAME()
{
    return QUERYREGISTRY(HKEY_LOCAL_MACHINE, "System\\CurrentControlSet\\Control\\ComputerName\\ComputerName",
                         "ComputerName");
}

} // namespace dbtoggle
