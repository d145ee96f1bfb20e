#include "shared/accounts/account_station.h"

#include "shared/accounts/recalculation.h"
#include "shared/database/fields.h"

#include <cstdlib>

namespace station {

using namespace database;
using tables::RecordNumber;
using tables::Row;

void editAtRandom(accounts::AccountWorkCopy& account, std::mt19937& random, Edits edits)
{
    const auto oneOf = [&](unsigned count) { return random() % count; };
    const RecordNumber taken = account.items().count();
    for (RecordNumber item = 1; item <= taken; ++item) {
        Row row = account.items().row(item);
        switch (oneOf(edits == Counters ? 8 : 10)) {
        case 0:
            account.PONISTI_STAVKU(item);
            continue;
        case 1:
            (void)row.setWhole(ULAZ1_, row.whole(ULAZ1_) + oneOf(1000));
            break;
        case 2:
            row.set(VEZA_, QString::number(oneOf(5)));
            break;
        case 3:
            row.set(OPIS_, u"ZERO");
            break;
        case 8:
            row.set(DAT1_, row.date(DAT1_).addDays(oneOf(30)));
            break;
        case 9:
            row.set(DAT1_, QDate());
            break;
        default:
            continue;
        }
        account.store(row);
    }
    for (unsigned added = oneOf(3); added > 0; --added) {
        Row row = account.items().row(account.add({.time = {QDate(2014, 6, 1), QTime(9, 0)}}));
        row.set(SAT1_, QString::number(10000 + oneOf(90000)));
        (void)row.setWhole(MISTERY1_, 1000 + oneOf(1'000'000'000));
        (void)row.setWhole(ULAZ1_, oneOf(100000));
        account.store(row);
        if (oneOf(4) == 0)
            account.PONISTI_STAVKU(row.record());
    }
    if (oneOf(3) == 0)
        (void)accounts::OBRACUNAJ_RACUN(account);
}

namespace {

class File : public tables::StorageFile {
public:
    File(std::unique_ptr<StorageFile> file, BreakingDisk& disk) : file_(std::move(file)), disk_(disk) {}

    qint64 size() const override { return file_->size(); }
    qint64 read(qint64 offset, std::span<char> into) const override { return file_->read(offset, into); }
    bool write(qint64 offset, std::span<const char> bytes) override
    {
        return disk_.mayChange() && file_->write(offset, bytes);
    }
    bool resize(qint64 size) override { return disk_.mayChange() && file_->resize(size); }
    bool flush() override { return disk_.mayChange() && file_->flush(); }
    QString error() const override { return QStringLiteral("broken disk"); }

private:
    std::unique_ptr<StorageFile> file_;
    BreakingDisk& disk_;
};

} // namespace

bool BreakingDisk::mayChange()
{
    if (--left_ >= 0)
        return true;
    if (how_ == EndsProcess)
        std::_Exit(9);
    return false;
}

std::unique_ptr<tables::StorageFile> BreakingDisk::open(const QString& path, Mode mode, QString* error)
{
    if (mode == Mode::Create && !mayChange())
        return nullptr;
    std::unique_ptr<tables::StorageFile> file = tables::disk().open(path, mode, error);
    return file ? std::make_unique<File>(std::move(file), *this) : nullptr;
}

std::unique_ptr<tables::StorageLocks> BreakingDisk::openLocks(const QString& path, QString* error)
{
    return tables::disk().openLocks(path, error);
}

bool BreakingDisk::replace(const QString& from, const QString& to)
{
    return mayChange() && tables::disk().replace(from, to);
}

bool BreakingDisk::remove(const QString& path)
{
    return mayChange() && tables::disk().remove(path);
}

} // namespace station
