#include "platform/tables/engine/folder.h"

#include "platform/text/literals.h"

#include <chrono>
#include <map>
#include <thread>

namespace tables {

namespace {

using namespace std::chrono_literals;
constexpr auto LongestWait = 2s;
constexpr auto LongestRun = 10ms; // of one process's writes while others wait
constexpr auto LongestPolling = 2ms;

// Places in the lock file.
constexpr qint64 WriteLock = 0;
constexpr qint64 Waiting = 1; // shared by all who wait for the write lock

} // namespace

Folder::Folder(Storage& storage, const QString& path)
    : storage_(storage), path_(path), lookForOthers_(std::chrono::steady_clock::now() + LongestRun)
{
}

std::shared_ptr<Folder> Folder::of(Storage& storage, const QString& path)
{
    static std::mutex mutex;
    static std::map<std::pair<Storage*, QString>, std::weak_ptr<Folder>> folders;

    const std::lock_guard guard(mutex);
    std::weak_ptr<Folder>& known = folders[{&storage, path}];
    if (std::shared_ptr<Folder> folder = known.lock())
        return folder;
    auto folder = std::make_shared<Folder>(storage, path);
    known = folder;
    std::erase_if(folders, [](const auto& entry) { return entry.second.expired(); });
    return folder;
}

QString Folder::lockFile() const
{
    return path_ + u"/TABLES.LCK"_s;
}

Result Folder::prepare()
{
    QString error;
    const bool isTimeToLook = !locks_ || lookAtFiles_.isTime();
    if (isTimeToLook && journal_ && !journal_->isInPlace())
        journal_.reset();
    if (!locks_ || (isTimeToLook && !locks_->isInPlace())) {
        locks_ = storage_.openLocks(lockFile(), &error);
        journal_.reset();
        ++lockFilesSeen_;
    }
    if (!locks_ || locks_->isReadOnly())
        return {Outcome::Failed, error.isEmpty() ? lockFile() : error};
    return Outcome::Ok;
}

Result Folder::enter()
{
    const auto end = std::chrono::steady_clock::now() + LongestWait;
    if (!mutex_.try_lock_until(end))
        return Outcome::Held;
    if (depth_ > 0) {
        ++depth_;
        return Outcome::Ok;
    }
    Result result = prepare();
    if (result)
        letOthersGoFirst();
    bool isWaiting = false;
    for (auto pause = 0us; result && !locks_->tryLock(WriteLock, StorageLocks::Kind::Exclusive);
         pause = std::min<std::chrono::microseconds>(pause + 50us, LongestPolling)) {
        if (const QString error = locks_->error(); !error.isEmpty())
            result = {Outcome::Failed, error};
        else if (std::chrono::steady_clock::now() > end)
            result = Outcome::Held;
        else
            std::this_thread::sleep_for(pause);
        isWaiting = isWaiting || locks_->tryLock(Waiting, StorageLocks::Kind::Shared);
    }
    if (isWaiting)
        locks_->unlock(Waiting);
    if (result) {
        QString error;
        if (!journal_)
            journal_ = Journal::open(storage_, path_, &error);
        result = journal_ ? journal_->finish() : Result(Outcome::Failed, error);
        if (!result)
            locks_->unlock(WriteLock);
    }
    if (result) {
        ++depth_;
        ++holds_;
        holder_ = std::this_thread::get_id();
    } else {
        mutex_.unlock();
    }
    return result;
}

// Who writes again and again leaves gaps that are too short for those who look every now and then.
void Folder::letOthersGoFirst()
{
    const auto now = std::chrono::steady_clock::now();
    if (now < lookForOthers_)
        return;
    for (auto waited = 0us; locks_->isHeldByOther(Waiting) && waited < 2 * LongestPolling; waited += 200us)
        std::this_thread::sleep_for(200us);
    lookForOthers_ = std::chrono::steady_clock::now() + LongestRun;
}

void Folder::leave()
{
    if (--depth_ == 0) {
        holder_ = std::thread::id();
        journal_->letGo();
        locks_->unlock(WriteLock);
    }
    mutex_.unlock();
}

quint64 Folder::stillness() const
{
    return holder_ == std::this_thread::get_id() ? (holds_ << 32) + quint32(changes_) : 0;
}

bool Folder::isWrittenByOther()
{
    if (!mutex_.try_lock())
        return true;
    bool held = false;
    if (depth_ == 0) {
        (void)prepare();
        held = locks_ && locks_->isHeldByOther(WriteLock);
    }
    mutex_.unlock();
    return held;
}

Folder::Hold::Hold(Folder& folder) : folder_(folder), result_(folder.enter()) {}

Folder::Hold::~Hold()
{
    if (result_)
        folder_.leave();
}

} // namespace tables
