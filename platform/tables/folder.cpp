#include "platform/tables/folder.h"

#include <chrono>
#include <map>
#include <thread>

namespace tables {

namespace {

using namespace std::chrono_literals;
constexpr auto LongestWait = 2s;
constexpr qint64 WriteLock = 0; // its place in the lock file

} // namespace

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
    return path_ + QStringLiteral("/TABLES.LCK");
}

Result Folder::prepare()
{
    QString error;
    if (!locks_ || (lookAtLockFile_.isTime() && !locks_->isInPlace())) {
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
    for (auto pause = 0us; result && !locks_->tryLock(WriteLock, StorageLocks::Kind::Exclusive);
         pause = std::min<std::chrono::microseconds>(pause + 50us, 2ms)) {
        if (std::chrono::steady_clock::now() > end)
            result = Outcome::Held;
        else
            std::this_thread::sleep_for(pause);
    }
    if (result) {
        QString error;
        if (!journal_)
            journal_ = Journal::open(storage_, path_, &error);
        result = journal_ ? journal_->finish() : Result(Outcome::Failed, error);
        if (!result)
            locks_->unlock(WriteLock);
    }
    if (result)
        ++depth_;
    else
        mutex_.unlock();
    return result;
}

void Folder::leave()
{
    if (--depth_ == 0)
        locks_->unlock(WriteLock);
    mutex_.unlock();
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
