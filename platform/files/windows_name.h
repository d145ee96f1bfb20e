// For calls of Windows itself that open a file.
#pragma once

#include <QString>

#include <functional>
#include <string>

namespace files::system {

// Absolute, and in the form that may be longer than 260 characters. What hands a name on to another program wants the
// short form, QDir::toNativeSeparators().
std::wstring windowsName(const QString& nativePath);

// Tries again, for at most 2 seconds, while another program keeps the file to itself. GetLastError() tells of the last
// attempt.
bool openWhenFree(const std::function<bool()>& attempt);

} // namespace files::system
