// The locks that one process holds on one lock file, behind a single handle of the system. That handle is only asked
// for bytes that nobody in this process holds: on a network drive the system would free, or turn into a shared one,
// what another handle of the same process has locked.
#pragma once

#include "platform/tables/storage.h"

#include <functional>
#include <map>
#include <mutex>

namespace tables {

class ProcessLocks : public std::enable_shared_from_this<ProcessLocks> {
public:
    explicit ProcessLocks(std::unique_ptr<StorageLocks> system) : system_(std::move(system)) {} // none: in memory

    // Those of a file on the disk. `open` is called when it has none yet, or another file has come in its place.
    static std::unique_ptr<StorageLocks> of(const QString& path,
                                            const std::function<std::unique_ptr<StorageLocks>()>& open);
    std::unique_ptr<StorageLocks> share(); // for one more user, whom the others exclude as other processes would

private:
    struct Byte {
        StorageLocks::Kind kind;
        int holders;
    };
    class User;

    std::mutex mutex_;
    std::unique_ptr<StorageLocks> system_;
    std::map<qint64, Byte> held_;
};

} // namespace tables
