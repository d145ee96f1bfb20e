// Operations of this folder that nothing calls. Paths are paths of the system, with "/" between their parts.
#pragma once

#include <QDateTime>
#include <QStringList>

namespace galvina {

QString GetMyDir(const QString& subfolder, bool create); // below the program folder, with a closing "/"
QString MyFolder_WinTemp();                              // with a closing "/"
QString MyFolder_Path(const QString& folder);            // with a closing "/"
QString MyFile_Path(const QString& path);                // up to the last "/"
bool IsParentDir(const QString& name);                   // "." or ".."
QString DEL_FromBegin(const QString& text, qsizetype count);

qint64 MyFile_Size(const QString& path);       // 0 for a folder
qint64 MyFolder_Size(const QString& folder);   // of all files in and below it
QString MyFile_ShortName(const QString& path); // the path itself: no part of the suite needs names of 8 + 3 letters

// Both say whether the desktop's program, or the file itself when there are parameters, was started.
bool GotoURL(const QString& target);
bool MyFile_Execute(const QString& file, const QStringList& parameters, const QString& folder);

QDateTime MyFile_Date(const QString& path, int which); // 1 made, 2 last read, else last written; local time
[[nodiscard]] bool Text_SaveToFile(const QString& text, const QString& path); // in UTF-8

} // namespace galvina
