// One value in a settings file, as a constant: where it stands, its type, and what holds while it is not there.
#pragma once

#include "platform/files/ini.h"

namespace files {

// `Value` is bool, qint64 or QString. Nothing is cached, so a change by another station or program shows at once.
template <class Value>
struct Setting {
    QStringView file, section, key;
    std::conditional_t<std::is_same_v<Value, QString>, QStringView, Value> standard = {};

    bool isStored() const { return !iniText(section.toString(), key.toString(), file.toString()).trimmed().isEmpty(); }

    Value get() const
    {
        if constexpr (std::is_same_v<Value, QString>)
            return isStored() ? iniText(section.toString(), key.toString(), file.toString()) : standard.toString();
        else if constexpr (std::is_same_v<Value, bool>)
            return isStored() ? iniSwitch(section.toString(), key.toString(), file.toString()) : standard;
        else
            return isStored() ? iniNumber(section.toString(), key.toString(), file.toString()) : standard;
    }

    // False = the file was not written.
    [[nodiscard]] bool set(const Value& value) const
    {
        if constexpr (std::is_same_v<Value, QString>)
            return writeIniText(section.toString(), key.toString(), value, file.toString());
        else if constexpr (std::is_same_v<Value, bool>)
            return writeIniSwitch(section.toString(), key.toString(), value, file.toString());
        else
            return writeIniNumber(section.toString(), key.toString(), value, file.toString());
    }
};

} // namespace files
