// Files that stand for "somebody is at work here", where the tables' own locks do not reach.
#pragma once

class QLockFile;

namespace files {

// As the lock's own tryLock(). Others who share the folder can remove the file when its program was killed.
[[nodiscard]] bool tryLock(QLockFile& lock, int milliseconds = 0);

} // namespace files
