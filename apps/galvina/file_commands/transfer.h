// Copies or moves files and folders into a folder.
#pragma once

#include "apps/galvina/files/overwrite.h"

namespace galvina {

class LongJob;

enum class Transfer { Copy, Move };

// Whatever the mode, no file of the job replaces another one of it, and a move into the file's own folder is skipped.
// A folder replaces nothing: where its name is taken it gets a free one, or is skipped.
void transfer(Transfer how, const QStringList& paths, const QString& folder, OverwriteMode mode, LongJob& job,
              TakenNames names = {});

} // namespace galvina
