// Gives a file or a folder another name or place on the same disk.
#pragma once

#include <QString>

namespace files {

// Never replaces anything. After a success the new name also outlasts a power cut.
[[nodiscard]] bool moveFile(const QString& from, const QString& to, QString* reason = nullptr);

// The same, and waits longer for those who look into each new file: for viruses, to find it, or to copy it elsewhere.
[[nodiscard]] bool moveFolder(const QString& from, const QString& to, QString* reason = nullptr);

} // namespace files
