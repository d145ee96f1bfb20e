// The entry by which the desktop runs "Reminder ?" at every login; each system has a file of its own for it.
#pragma once

#include <QString>

namespace reminder {

QString autostartFile();
bool startsAtLogin();
[[nodiscard]] bool makeAutostart(const QString& program, const QString& dataFolder); // native paths

} // namespace reminder
