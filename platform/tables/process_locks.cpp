#include "platform/tables/process_locks.h"

#include <set>

namespace tables {

class ProcessLocks::User : public StorageLocks {
public:
    explicit User(std::shared_ptr<ProcessLocks> all) : all_(std::move(all)) {}

    ~User() override
    {
        while (!own_.empty())
            unlock(*own_.begin());
    }

    bool tryLock(qint64 place, Kind kind) override
    {
        const std::lock_guard guard(all_->mutex_);
        error_.clear();
        const auto held = all_->held_.find(place);
        if (held != all_->held_.end()) {
            if (kind == Kind::Exclusive || held->second.kind == Kind::Exclusive)
                return false;
            ++held->second.holders;
        } else {
            if (all_->system_ && !all_->system_->tryLock(place, kind)) {
                error_ = all_->system_->error();
                return false;
            }
            all_->held_[place] = {kind, 1};
        }
        own_.insert(place);
        return true;
    }

    QString error() const override { return error_; }

    void unlock(qint64 place) override
    {
        const std::lock_guard guard(all_->mutex_);
        if (own_.erase(place) == 0)
            return;
        const auto held = all_->held_.find(place);
        if (--held->second.holders > 0)
            return;
        all_->held_.erase(held);
        if (all_->system_)
            all_->system_->unlock(place);
    }

    bool isHeldByOther(qint64 place) const override
    {
        const std::lock_guard guard(all_->mutex_);
        return all_->held_.contains(place) || (all_->system_ && all_->system_->isHeldByOther(place));
    }

    bool isReadOnly() const override { return all_->system_ && all_->system_->isReadOnly(); }
    bool isInPlace() const override { return !all_->system_ || all_->system_->isInPlace(); }

private:
    std::shared_ptr<ProcessLocks> all_;
    std::set<qint64> own_;
    QString error_;
};

std::unique_ptr<StorageLocks> ProcessLocks::share()
{
    return std::make_unique<User>(shared_from_this());
}

std::unique_ptr<StorageLocks> ProcessLocks::of(const QString& path,
                                               const std::function<std::unique_ptr<StorageLocks>()>& open)
{
    static std::mutex mutex;
    static std::map<QString, std::weak_ptr<ProcessLocks>> files;

    const std::lock_guard guard(mutex);
    std::shared_ptr<ProcessLocks> file = files[path].lock();
    if (!file || !file->system_->isInPlace()) {
        std::unique_ptr<StorageLocks> system = open();
        if (!system)
            return nullptr;
        file = std::make_shared<ProcessLocks>(std::move(system));
        files[path] = file;
        std::erase_if(files, [](const auto& entry) { return entry.second.expired(); });
    }
    return file->share();
}

} // namespace tables
