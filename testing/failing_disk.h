// A disk in memory for tests, which fails, stops or loses power at a chosen call.
#pragma once

#include "platform/tables/storage.h"

#include <functional>
#include <map>
#include <memory>
#include <random>
#include <vector>

namespace tables {

class FailingDisk : public Storage {
public:
    enum class Trouble {
        None,
        OneCall,  // that call fails, the next ones work again
        FromHere, // that call and all later ones that write fail: a full disk, a share that is gone
        Stop      // nothing happens any more from that call on: the process was killed, or the power went
    };

    FailingDisk();
    ~FailingDisk() override;

    void troubleAt(int call, Trouble trouble); // counted from now on, from 1
    std::function<void()> beforeWriting; // what another station may see at that moment; its own calls do not count
    bool wasReached() const { return calls_ >= troubleCall_; }

    void restart();                           // the process was killed: what it had written is there
    void restartAfterPowerCut(unsigned seed); // of what nobody waited for, any part may be missing

    std::unique_ptr<FailingDisk> copy() const; // of a disk that nobody uses

    std::unique_ptr<StorageFile> open(const QString& path, Mode mode, QString* error) override;
    std::unique_ptr<StorageLocks> openLocks(const QString& path, QString* error) override;
    bool exists(const QString& path) const override;
    QString find(const QString& folder, const QString& name) const override;
    bool replace(const QString& from, const QString& to) override;
    bool remove(const QString& path) override;
    bool flushFolder(const QString& folder) override;
    qint64 modified(const QString& path) const override;

private:
    class File;
    class Locks;
    struct Content;
    using Names = std::map<QString, std::shared_ptr<Content>>;
    enum class Kind { Reading, Writing };

    bool works(Kind kind) const; // counts the call
    void rename(const std::function<void(Names&)>& change);
    void cutPower(Content& content, std::mt19937& random) const;

    std::shared_ptr<Storage> lockKeeper_;
    Names names_;
    Names namesOnDisk_;
    std::vector<std::function<void(Names&)>> renamesSince_; // since the folder was last waited for
    mutable int calls_ = 0;
    mutable bool isLookedAt_ = false;
    int troubleCall_ = std::numeric_limits<int>::max();
    Trouble trouble_ = Trouble::None;
    int generation_ = 0; // files opened before a restart are dead
};

// The same disk as another station sees it, which knows nothing of what this one has open or in mind.
class OtherStation : public Storage {
public:
    explicit OtherStation(Storage& disk) : disk_(disk) {}

    std::unique_ptr<StorageFile> open(const QString& path, Mode mode, QString* error) override;
    std::unique_ptr<StorageLocks> openLocks(const QString& path, QString* error) override;
    bool exists(const QString& path) const override { return disk_.exists(path); }
    QString find(const QString& folder, const QString& name) const override { return disk_.find(folder, name); }
    bool replace(const QString& from, const QString& to) override { return disk_.replace(from, to); }
    bool remove(const QString& path) override { return disk_.remove(path); }
    bool flushFolder(const QString& folder) override { return disk_.flushFolder(folder); }
    qint64 modified(const QString& path) const override { return disk_.modified(path); }

private:
    Storage& disk_;
};

} // namespace tables
