// Operations of this folder that nothing calls. Paths are paths of the system, with "/" between their parts.
#pragma once

#include <QDateTime>
#include <QString>

namespace galvina {

QString GetMyDir(const QString& subfolder, bool create); // below the program folder, with a closing "/"
QString MyFolder_WinTemp();                              // with a closing "/"
QString MyFolder_Path(const QString& folder);            // with a closing "/"
QString MyFile_Path(const QString& path);                // up to the last "/"
bool IsParentDir(const QString& name);                   // "." or ".."
QString DEL_FromBegin(const QString& text, qsizetype count);

QDateTime MyFile_Date(const QString& path, int which); // 1 made, 2 last read, else last written; local time
[[nodiscard]] bool Text_SaveToFile(const QString& text, const QString& path); // in UTF-8

} // namespace galvina
