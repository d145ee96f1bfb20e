// What happens when the file that is to be written exists already.
#pragma once

#include "apps/galvina/files/file_progress.h"
#include "apps/galvina/files/free_names.h"
#include "platform/files/place_file.h"

#include <QStringList>

namespace galvina {

enum class OverwriteMode { Ask, Rename, Replace, Skip }; // stored in the settings as 0 to 3

// The place to write to, nothing = leave the file out. Ask puts its question through the box service. Replace answers
// with the existing file's own spelling. The path counts as taken from here on.
// Closing the question without an answer stops the job, whose Stop cannot be reached between one question and the next.
std::optional<files::exact::Place> CheckOverwrite(OverwriteMode mode, const QString& path, TakenNames& names,
                                                  FileProgress* job = nullptr);

// Finds the place and has the file put there. When somebody else takes the name in between, the rule decides anew.
// Nothing = left out.
using Put = std::function<files::exact::Placed(const files::exact::Place& place)>;
std::optional<bool> putByRule(OverwriteMode mode, const QString& path, TakenNames& names, FileProgress* job,
                              const Put& put);

} // namespace galvina
