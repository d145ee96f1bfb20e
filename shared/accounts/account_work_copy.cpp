#include "shared/accounts/account_work_copy.h"

#include "platform/tables/batch.h"
#include "platform/tables/must_work.h"
#include "platform/text/literals.h"
#include "shared/accounts/counter_photos.h"
#include "shared/accounts/item_record.h"
#include "shared/accounts/operation_types.h"
#include "shared/accounts/unfilled_readings.h"
#include "shared/accounts/write_back.h"
#include "shared/database/fields.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace accounts {

using namespace database;
using tables::Outcome;
using tables::RecordNumber;
using tables::Result;
using tables::Row;
using tables::Table;

namespace {

constexpr RecordNumber newItem = std::numeric_limits<RecordNumber>::max();

constexpr QStringView rowBusyTitle = u"Upisivanje stavki;računa u db.arhivu.";

} // namespace

bool AccountWorkCopy::isRowBusy(const Result& answer)
{
    return answer == Outcome::Held && answer.title() == rowBusyTitle;
}

AccountWorkCopy::AccountWorkCopy(const Choice& choice) : choice_(choice), items_(Table::inMemory(APT))
{
    // An item holds only the beginning of a long company number.
    if (choice_.company != u"*")
        choice_.company = companyOfItems(choice_.company);

    try {
        take();
    } catch (const tables::ReadFailure& failure) {
        answer_ = {Outcome::Failed, QString::fromUtf8(failure.what())};
    }
}

void AccountWorkCopy::take()
{
    const Table archive(choice_.folder, itemTable(choice_.records), tables::Access::Reading);
    if (!archive) {
        answer_ = archive.result().named(choice_.records == Records::Live ? u"1. Registar-Račun : Pokušajte kasnije"
                                                                          : u"1. History-Račun : Pokušajte kasnije");
        return;
    }
    archive.forEach(archive.orderBy(byCodeAndReading).range({choice_.machine}), [&](const Row& archived) {
        if (!isWanted(archived)) {
            leftOut_.push_back(archived);
            return true;
        }
        Row work = items_.blank();
        ZAPISI_RMFK_U_RACUN(archived, work);
        mustWork(items_.append(work));
        taken_.push_back(archived);
        return true;
    });
}

bool AccountWorkCopy::isWanted(const Row& archived) const
{
    if (choice_.records == Records::History && archived.date(DAT3_) != choice_.historyDate)
        return false;
    return choice_.company == u"*" || archived.text(VEZA_).trimmed() == choice_.company;
}

tables::Order AccountWorkCopy::order() const
{
    return items_.orderBy(byCodeAndReading);
}

void AccountWorkCopy::store(Row& item)
{
    mustWork(items_.store(item));
}

RecordNumber AccountWorkCopy::add(const NewItem& item)
{
    Row row = items_.blank();
    row.set(ROBS_, choice_.machine);
    row.set(GRUP_, item.group);
    row.set(DAT1_, item.time.date());
    row.set(VEZA_, item.company);
    row.set(OPIS_, newReadingKind);
    if (item.reader >= 0 && item.reader <= 99) // a longer number would read as somebody else's
        row.set(LICE_, QString::number(item.reader).rightJustified(2, u'0'));
    row.set(SAT1_, item.time.toString(u"HH:mm"));
    mustWork(items_.append(row));
    return row.record();
}

void AccountWorkCopy::PONISTI_STAVKU(RecordNumber item)
{
    Row row = items_.row(item);
    if (!row.exists())
        return;
    PONISTI_RMFK_STAVKU(row);
    store(row);
}

void AccountWorkCopy::cancelAll()
{
    for (RecordNumber item = 1; item <= items_.count(); ++item)
        PONISTI_STAVKU(item);
}

void AccountWorkCopy::markPhotos()
{
    const CounterPhotos photos(choice_.folder, choice_.machine);
    for (RecordNumber item = 1; item <= items_.count(); ++item) {
        Row row = items_.row(item);
        const QStringView mark = photos.has(row.date(DAT1_)) ? u"F" : u"";
        if (row.text(ZNAK_) == mark)
            continue;
        row.set(ZNAK_, mark);
        store(row);
    }
}

AccountWorkCopy::Place AccountWorkCopy::placeOf(const Row& item) const
{
    const RecordNumber origin = item.record() <= taken_.size() ? taken_[item.record() - 1].record() : 0;
    return {item.date(DAT1_), origin != 0 ? origin : newItem};
}

ItemValues AccountWorkCopy::previousOf(RecordNumber item) const
{
    const Row row = items_.row(item);
    if (!row.exists() || isCancelled(row))
        return {};
    const Row before = items_.row(order().range({choice_.machine}).after(item, -1));
    const auto later = std::ranges::lower_bound(leftOut_, placeOf(row), {},
                                                [](const Row& left) { return Place(left.date(DAT1_), left.record()); });
    if (later == leftOut_.begin())
        return ItemValues::of(before);
    const Row& left = *std::prev(later);
    const bool isLeftCloser = !before.exists() || placeOf(before) < Place(left.date(DAT1_), left.record());
    return ItemValues::of(isLeftCloser ? left : before);
}

std::vector<QDate> AccountWorkCopy::unfilledDates() const
{
    struct Reading {
        Place place;
        Row row;
        bool isCountedHere = false;
    };
    std::vector<Reading> account;
    for (const Row& left : leftOut_)
        account.push_back({Place(left.date(DAT1_), left.record()), left});
    items_.forEach(order().range({choice_.machine}), [&](const Row& item) {
        account.push_back({placeOf(item), item, isChanged(size_t(item.record()) - 1, item)});
        return true;
    });
    std::ranges::stable_sort(account, {}, &Reading::place);

    std::vector<Row> readings;
    for (const Reading& reading : account)
        readings.push_back(reading.row);
    std::vector<size_t> unfilled = unfilledReadings(readings);
    std::vector<QDate> dates;
    bool isFollowed = false; // by what was counted here, also behind other unfilled ones
    for (size_t place = account.size(); place-- > 0;) {
        const bool isUnfilled = !unfilled.empty() && unfilled.back() == place;
        isFollowed = account[place].isCountedHere || (isUnfilled && isFollowed);
        if (!isUnfilled)
            continue;
        unfilled.pop_back();
        if (isFollowed)
            dates.insert(dates.begin(), account[place].place.first);
    }
    return dates;
}

// The items as the account table is to hold them, by work row.
std::vector<Row> AccountWorkCopy::rowsToStore(const Table& like) const
{
    std::vector<Row> rows;
    for (RecordNumber item = 1; item <= items_.count(); ++item) {
        Row& row = rows.emplace_back(like.blank());
        ZAPISI_RMFK_U_ARHIVU(items_.row(item), item <= taken_.size() ? taken_[item - 1].record() : 0, row);
    }
    return rows;
}

bool AccountWorkCopy::isChanged(size_t item, const Row& wanted) const
{
    return item >= taken_.size() || !isSameItem(taken_[item], wanted);
}

Result AccountWorkCopy::VRATI_RACUN_U_ARHIVU()
{
    if (choice_.records == Records::History)
        return {};
    try {
        const std::vector<Row> now = rowsToStore(items_);
        const auto isTouched = [&](const Row& row) { return isChanged(size_t(&row - now.data()), row); };
        return attempt_.empty() && std::ranges::none_of(now, isTouched) ? Result() : writeBack();
    } catch (const std::exception& failure) { // whatever it is, only the user gives his readings up
        return {Outcome::Failed, QString::fromUtf8(failure.what())};
    }
}

Result AccountWorkCopy::writeBack()
{
    Table archive(choice_.folder, APT);
    if (!archive)
        return archive.result().named(u"2. Registar-Račun : Pokušajte kasnije");
    const auto answered = [](const Result& result) { return result.named(rowBusyTitle); };
    // A write that failed half-way was undone, or completed by whoever came next, and the items changed again since.
    if (!attempt_.empty()) {
        const Result found = tables::Batch::find(choice_.folder, attemptId_);
        if (!found && found != Outcome::Missing)
            return answered(found);
        if (found)
            taken_ = std::move(attempt_);
        attempt_.clear();
    }
    tables::Batch batch(choice_.folder);
    std::vector<Row> stored;
    const Result result = batch.commit([&] { stored = plan(archive, batch); });
    if (result) {
        taken_ = std::move(stored);
    } else if (result == Outcome::Failed) {
        attempt_ = std::move(stored);
        attemptId_ = batch.id();
    }
    return answered(result);
}

// Puts everything that was changed here into the batch; returns the items as this copy then knows them, by work row.
std::vector<Row> AccountWorkCopy::plan(Table& archive, tables::Batch& batch) const
{
    std::vector<Row> known = taken_;
    known.insert(known.end(), leftOut_.begin(), leftOut_.end());
    const std::vector<RecordNumber> places = findItems(archive, choice_.machine, known);

    Closing closing;
    std::vector<Row> rows = rowsToStore(archive);
    for (size_t item = 0; item < rows.size(); ++item) {
        Row& wanted = rows[item];
        const bool isNew = item >= taken_.size();
        if (!isChanged(item, wanted)) {
            wanted = taken_[item];
            continue;
        }
        if (isNew || places[item] == 0) {
            if (isNew || !isCancelled(wanted)) // a cancelled item that is gone needs nothing
                closing.added.push_back(wanted);
            continue;
        }
        Row present = archive.row(places[item]);
        Row here = present; // what others changed is not for this copy to take back, should it be stored again
        here.copyFrom(wanted);
        if (isCancelled(wanted) || isCancelled(present)) {
            present.copyFrom(wanted);
            closing.recounted += places[item];
        } else if (mergeItem(taken_[item], wanted, present)) {
            closing.recounted += places[item];
            if ((kindOf(present.text(OPIS_)) == ReadingKind::Zero) != (kindOf(wanted.text(OPIS_)) == ReadingKind::Zero))
                OBRACUNAJ_JEDNU_STAVKU(previousOf(RecordNumber(item + 1)),
                                       present); // another station took its profit away
        }
        closing.changed.emplace(places[item], std::move(present));
        wanted = std::move(here);
    }
    recountAddedElsewhere(archive, choice_.machine, places, closing);
    if (!closing.added.empty())
        ChangedNumbers(choice_.folder).follow(archive, choice_.machine, closing.added);

    for (const auto& [record, row] : closing.changed)
        batch.store(archive, row);
    for (const Row& row : closing.added)
        batch.append(archive, row);
    return rows;
}

} // namespace accounts
