// Gives a file or a folder another name or place on the same disk.
#pragma once

#include <QString>

namespace files {

// Never replaces anything. After a success the new name also outlasts a power cut.
[[nodiscard]] bool moveFile(const QString& from, const QString& to, QString* reason = nullptr);

// The same, and waits longer for those who look into each new file: for viruses, to find it, or to copy it elsewhere.
[[nodiscard]] bool moveFolder(const QString& from, const QString& to, QString* reason = nullptr);

// Makes room for a new file where a damaged one lies, which becomes NAME.BAD, or NAME.BAD2 and so on. The path that it
// has then; empty = it is still in the way.
[[nodiscard]] QString setAside(const QString& damaged, QString* reason = nullptr);

} // namespace files
