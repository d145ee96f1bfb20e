// A station that takes a machine's account, edits it at random and stores it back: for tests with several stations, and
// with disks that stop in the middle.
#pragma once

#include "platform/tables/storage.h"
#include "shared/accounts/account_work_copy.h"

#include <random>

namespace station {

// Every item has a number of its own here, which no edit changes; MISTERY1_ holds it.
enum Edits { Counters, CountersAndReadings };
void editAtRandom(accounts::AccountWorkCopy& account, std::mt19937& random, Edits edits);

// The disk until `changes` writes have been made; then it ends the process, or refuses every further one.
class BreakingDisk : public tables::Storage {
public:
    enum Break { EndsProcess, Refuses };
    BreakingDisk(int changes, Break how) : left_(changes), how_(how), before_(tables::useStorage(this)) {}
    ~BreakingDisk() override { tables::useStorage(before_); }

    bool isBroken() const { return left_ < 0; }
    bool mayChange(); // counts

    std::unique_ptr<tables::StorageFile> open(const QString& path, Mode mode, QString* error) override;
    std::unique_ptr<tables::StorageLocks> openLocks(const QString& path, QString* error) override;
    bool exists(const QString& path) const override { return tables::disk().exists(path); }
    QString find(const QString& folder, const QString& name) const override { return tables::disk().find(folder, name); }
    bool replace(const QString& from, const QString& to) override;
    bool remove(const QString& path) override;
    bool flushFolder(const QString& folder) override { return mayChange() && tables::disk().flushFolder(folder); }
    qint64 modified(const QString& path) const override { return tables::disk().modified(path); }

private:
    int left_;
    Break how_;
    tables::Storage* before_;
};

} // namespace station
