// Copies, moves and deletes files and folders so that none gets lost. All paths are paths of the system, taken as they
// are. False always means not done, and the reason can be shown. Links to folders are never followed; a link to a file
// is copied as that file.
#pragma once

#include "apps/galvina/files/job_targets.h"

namespace galvina {

bool sameFile(const QString& one, const QString& other); // both exist and are one, by whatever way they are reached

// The target is the new full path; missing folders above it are made. Refused: a file onto itself, a folder into
// itself. `goOn` is asked inside a folder, which is only partly done when that says false.
[[nodiscard]] bool MyFile_Copy(const QString& source, const Target& target, QString* reason = nullptr,
                               const GoOn& goOn = {});
// Within one disk a rename. Between disks each file goes only when its copy is on the disk.
[[nodiscard]] bool MyFile_Move(const QString& source, const Target& target, QString* reason = nullptr,
                               const GoOn& goOn = {});

// A move that never replaces anything. Only the letter case of a name may change too.
[[nodiscard]] bool MyFile_Rename(const QString& source, const QString& target, QString* reason = nullptr);

// Of a file or a whole folder. What the trash does not take stays where it is.
enum class Deletion { ToTrash, Permanent };
[[nodiscard]] bool MyFile_Delete(const QString& path, Deletion how, QString* reason = nullptr, const GoOn& goOn = {});

} // namespace galvina
