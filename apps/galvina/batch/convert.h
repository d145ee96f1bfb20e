// Writes many pictures in another format.
#pragma once

#include "apps/galvina/files/file_progress.h"

#include <QStringList>

namespace galvina {

// Beside each source, with the extension of a row of imageFormats(), and without tags. Asks before it replaces another
// file. A file that has this extension already is skipped: encoding it anew could only lose something.
void convertFiles(const QStringList& files, int format, FileProgress& progress);

} // namespace galvina
