// What nothing calls: the programs read their settings through Setting.
#pragma once

#include <QVariant>

namespace files {

// A setting by type letter: 'C' text, 'N' number, 'L' switch.
QVariant INI_READ(char type, const QString& section, const QString& key, const QString& file = {});
bool INI_WRITE(char type, const QString& section, const QString& key, const QVariant& value, const QString& file = {});

} // namespace files
