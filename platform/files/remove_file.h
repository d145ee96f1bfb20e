// Removes files and folders of the suite.
#pragma once

#include <QString>

namespace files {

// True when the file is gone afterwards, also if it was never there.
bool removeFile(const QString& path, QString* reason = nullptr);

// The same for a folder with all that it holds; it stops at the first thing that stays. Links are not followed.
bool removeFolder(const QString& path, QString* reason = nullptr);

} // namespace files
