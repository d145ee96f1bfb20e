// Work on single files and folders, for screens. False = a box has said what was not done.
#pragma once

#include <QString>

namespace boxes {

bool copyOrReport(const QString& from, const QString& to);
bool removeOrReport(const QString& file); // one that is not there counts as removed
bool makeFolderOrReport(const QString& folder);

} // namespace boxes
