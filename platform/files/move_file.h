// Gives a file another name or folder on the same disk.
#pragma once

#include <QString>

namespace files {

// Never replaces a file. After a success the new name also outlasts a power cut.
[[nodiscard]] bool moveFile(const QString& from, const QString& to, QString* reason = nullptr);

} // namespace files
