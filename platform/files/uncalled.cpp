#include "platform/files/uncalled.h"

#include "platform/files/ini.h"

namespace files {

QVariant INI_READ(char type, const QString& section, const QString& key, const QString& file)
{
    if (type == 'N')
        return iniNumber(section, key, file);
    if (type == 'L')
        return iniSwitch(section, key, file);
    return iniText(section, key, file);
}

bool INI_WRITE(char type, const QString& section, const QString& key, const QVariant& value, const QString& file)
{
    if (type == 'N')
        return writeIniNumber(section, key, value.toLongLong(), file);
    if (type == 'L')
        return writeIniSwitch(section, key, value.toBool(), file);
    return writeIniText(section, key, value.toString(), file);
}

} // namespace files
