// Files that come with the suite and that users may change, such as report templates. They lie in a folder ORIGINAL,
// which every update replaces; a file of the same name in the folder above it is the user's own, and counts in their
// place.
#pragma once

#include <QStringList>

namespace files {

QString ownOrOriginal(const QString& path); // "...\REPORT\list.fr3", or the original of it where there is only that

// The names in both folders that fit the mask, sorted.
QStringList ownAndOriginals(const QString& folder, const QString& mask);

} // namespace files
