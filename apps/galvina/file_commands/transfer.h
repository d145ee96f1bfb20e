// Copies or moves files and folders into a folder.
#pragma once

#include "apps/galvina/files/file_progress.h"
#include "apps/galvina/files/overwrite.h"

namespace galvina {

enum class Transfer { Copy, Move };

// Whatever the mode, no file of the job replaces another one of it, and a move into the file's own folder is skipped.
void transfer(Transfer how, const QStringList& paths, const QString& folder, OverwriteMode mode,
              FileProgress& progress);

} // namespace galvina
