// The name of a file for calls of Windows itself.
#pragma once

#include <QString>

#include <string>

namespace files::system {

// Absolute, and in the form that may be longer than 260 characters. What hands a name on to another program wants the
// short form, QDir::toNativeSeparators().
std::wstring windowsName(const QString& nativePath);

} // namespace files::system
