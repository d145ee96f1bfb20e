// Removes a file of the suite.
#pragma once

#include <QString>

namespace files {

// True when the file is gone afterwards, also if it was never there.
bool removeFile(const QString& path);

} // namespace files
