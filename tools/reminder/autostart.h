// The entry by which the desktop runs "Reminder ?" at every login; each system has a file of its own for it.
#pragma once

#include <QString>

namespace reminder {

QString autostartFile();
QString autostartProgram(); // that the entry starts; empty = there is none
QString autostartFolder();  // with the list that it checks
[[nodiscard]] bool makeAutostart(const QString& program, const QString& dataFolder); // native paths

} // namespace reminder
