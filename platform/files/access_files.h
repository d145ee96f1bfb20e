// The files that say who may do what. No dialog hands them out and no editor of the suite opens them.
#pragma once

#include <QString>

namespace files {

// Also through a link, and in any folder: it may be the program folder under another path.
bool isAccessFile(const QString& path);

} // namespace files
