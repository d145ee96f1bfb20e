// Copies or moves files and folders into a folder.
#pragma once

#include "apps/galvina/files/job_targets.h"

namespace galvina {

class LongJob;

enum class Transfer { Copy, Move };

// A move into the file's own folder is skipped.
void transfer(Transfer how, const QStringList& paths, const QString& folder, OverwriteMode mode, LongJob& job);

} // namespace galvina
