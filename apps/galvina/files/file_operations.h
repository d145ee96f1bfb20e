// Copies, moves and deletes files and folders so that none gets lost. All paths are paths of the system, taken as they
// are. False always means not done, and the reason can be shown. Symbolic links are never followed. The file of the
// users' rights is neither moved nor deleted nor replaced, nor is a folder that holds it.
#pragma once

#include "apps/galvina/files/file_progress.h"
#include "apps/galvina/files/free_names.h"

namespace galvina {

bool sameFile(const QString& one, const QString& other); // both exist and are one, by whatever way they are reached

// The target is the new full path; an existing file there is replaced, missing folders above it are made. A folder
// whose name is taken gets a free one. Refused: a file onto itself, a folder into itself. `goOn` is asked inside a
// folder, which is only partly done when that says false.
[[nodiscard]] bool MyFile_Copy(const QString& source, const QString& target, QString* reason = nullptr,
                               const GoOn& goOn = {});
// Within one disk a rename. Between disks each file goes only when its copy is on the disk.
[[nodiscard]] bool MyFile_Move(const QString& source, const QString& target, QString* reason = nullptr,
                               const GoOn& goOn = {});

// Renames or moves and never replaces anything: a name that is taken is a failure, so ask TakenNames first. Only the
// letter case of a name may change too.
[[nodiscard]] bool MyFile_Rename(const QString& source, const QString& target, QString* reason = nullptr);

// Of a file or a whole folder. What the trash does not take stays where it is.
enum class Deletion { ToTrash, Permanent };
[[nodiscard]] bool MyFile_Delete(const QString& path, Deletion how, QString* reason = nullptr, const GoOn& goOn = {});

} // namespace galvina
