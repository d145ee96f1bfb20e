// What all opens of one folder in this process share: the lock under which one writer at a time works, and the journal.
#pragma once

#include "platform/tables/engine/journal.h"
#include "platform/tables/result.h"
#include "platform/tables/storage.h"

#include <atomic>
#include <chrono>
#include <memory>
#include <mutex>
#include <thread>

namespace tables {

// For what only people do to files while we work: looking a few times in a second is enough.
class Sometimes {
public:
    bool isTime()
    {
        const auto now = std::chrono::steady_clock::now();
        if (now < next_)
            return false;
        next_ = now + std::chrono::milliseconds(50);
        return true;
    }
    void soon() { next_ = {}; }

private:
    std::chrono::steady_clock::time_point next_;
};

class Folder {
public:
    static std::shared_ptr<Folder> of(Storage& storage, const QString& path);
    Folder(Storage& storage, const QString& path);

    // While it lives nobody else writes rows, keys or files of this folder, and no unfinished change lies there.
    // Holds of one thread may be nested.
    class Hold {
    public:
        explicit Hold(Folder& folder);
        ~Hold();
        Hold(const Hold&) = delete;
        Hold& operator=(const Hold&) = delete;

        explicit operator bool() const { return bool(result_); }
        const Result& result() const { return result_; } // Held after 2 seconds of waiting

    private:
        Folder& folder_;
        Result result_;
    };

    bool isWrittenByOther();                                // at this moment
    Journal& journal() { return *journal_; }                // only under a Hold
    const Journal* notes() const { return journal_.get(); } // none before the first Hold
    quint64 changes() const { return changes_; }            // by this process
    // While this thread holds the folder: a number that is another one after each change and each new hold. Else 0.
    quint64 stillness() const;
    void noteChange() { ++changes_; }
    Storage& storage() { return storage_; }
    const QString& path() const { return path_; }
    QString lockFile() const;
    int lockFilesSeen() const { return lockFilesSeen_; } // more than before: the lock file may be another one

private:
    Result enter();
    void leave();
    Result prepare();
    void letOthersGoFirst();

    Storage& storage_;
    QString path_;
    std::recursive_timed_mutex mutex_;
    int depth_ = 0;
    std::atomic<std::thread::id> holder_ = {};
    quint64 holds_ = 0;
    std::atomic<quint64> changes_ = 0;
    std::unique_ptr<StorageLocks> locks_;
    int lockFilesSeen_ = 0;
    Sometimes lookAtFiles_;
    std::chrono::steady_clock::time_point lookForOthers_;
    std::unique_ptr<Journal> journal_;
};

} // namespace tables
