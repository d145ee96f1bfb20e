#include "shared/accounts/steps/account_work_copy.h"

#include "platform/tables/batch.h"
#include "platform/tables/must_work.h"
#include "platform/tables/turn.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"

#include <algorithm>
#include <utility>

namespace accounts {

using namespace database;
using tables::Outcome;
using tables::RecordNumber;
using tables::Result;
using tables::Row;
using tables::Table;

namespace {

// Puts what differs into the batch, and gives new readings the records that they get there. Each is written only where
// the table still holds what was read, of the reading before it too: another program, or a backup that was restored
// meanwhile, may leave the change number as it is.
void put(const std::vector<Row>& before, AccountReadings& account, Table& archive, tables::Batch& batch)
{
    constexpr bool onlyIfUnchanged = true;
    RecordNumber last = archive.count();
    for (size_t place = 0; place < account.readings.size(); ++place) {
        Row& reading = account.readings[place];
        const bool isNew = place >= before.size();
        if (!isNew && isSameItem(before[place], reading)) {
            reading = before[place];
            continue;
        }
        if (const size_t earlier = std::min(place, before.size()); earlier > 0)
            batch.store(archive, before[earlier - 1], onlyIfUnchanged);
        if (isNew) {
            batch.append(archive, reading);
        } else {
            (void)reading.setWhole(MERVO_, reading.record());
            batch.store(archive, reading, onlyIfUnchanged);
        }
        reading =
            Row(reading.structure(), isNew ? ++last : reading.record(), reading.bytes()); // as it stands there now
    }
}

// The machine's card may have been changed since its account was opened, also from there.
QString companyNow(const QString& folder, const Row& machine)
{
    const tables::TableLayout withoutIndexes{APS.file, APS.fields}; // its row mostly stands where it stood
    const auto rowIn = [&](const tables::TableLayout& layout) {
        const Table machines(folder, layout, tables::Access::Reading);
        Row row = machines.row(machine.record());
        if (row.text(ROBS_) != machine.text(ROBS_) && !layout.indexes.empty())
            row = machines.row(machines.orderBy(byCode).seek({machine.wholeText(ROBS_)}));
        return row.text(ROBS_) == machine.text(ROBS_) ? row : Row();
    };
    Row row = rowIn(withoutIndexes);
    if (!row.exists())
        row = rowIn(APS);
    return (row.exists() ? row : machine).text(JMBR_);
}

} // namespace

ItemValues AccountReadings::countedFrom(const Row& reading) const
{
    CountedFrom<ItemValues> from;
    for (const Row& each : readings)
        if (each.record() != reading.record() && placeOf(each) < placeOf(reading))
            from.pass(ItemValues::of(each));
    return from.of(reading);
}

AccountWorkCopy::AccountWorkCopy(const Choice& choice)
    : choice_(choice), membership_(tables::membership(choice.folder)), items_(Table::inMemory(APT))
{
    // An item holds only the beginning of a long company number.
    if (choice_.company != u"*")
        choice_.company = companyOfItems(choice_.company);

    answer_ = readAgain();
    isUntouched_ = lastChange_ != 0;
}

Result AccountWorkCopy::readAgain()
{
    std::optional<KnownReading> known;
    if (account_.subject)
        known.emplace(account_.readings, *account_.subject);
    try {
        const tables::Turn turn(choice_.folder); // a folder where nobody may write is read without one
        const tables::TableLayout& layout = itemTable(choice_.records);
        if (isSameFolder(turn) && isAsSeen({choice_.folder, {layout.file, layout.fields}, tables::Access::Reading}))
            return {};
        const Table archive(choice_.folder, layout, tables::Access::Reading);
        if (!archive)
            return archive.result().named(choice_.records == Records::Live ? u"1. Registar-Račun : Pokušajte kasnije"
                                                                           : u"1. History-Račun : Pokušajte kasnije");
        AccountReadings account = read(archive);
        if (known)
            account.subject = known->findIn(account.readings);
        show(std::move(account));
        return {};
    } catch (const tables::ReadFailure& failure) {
        return {Outcome::Failed, QString::fromUtf8(failure.what())};
    }
}

// Spares reading all rows where nothing has happened. What a restored backup brings mostly shows at the last row.
bool AccountWorkCopy::isAsSeen(const Table& archive) const
{
    const auto last = std::ranges::max_element(account_.readings, {}, &Row::record);
    return seen_ != 0 && archive.changeNumber() == seen_
           && (last == account_.readings.end() || archive.row(last->record()).bytes() == last->bytes());
}

// Whether nobody else has changed anything in it since this was asked last.
bool AccountWorkCopy::isSameFolder(const tables::Turn& turn)
{
    const quint64 before = std::exchange(lastChange_, turn.lastChange());
    const bool isSame = before != 0 && before == lastChange_;
    isUntouched_ = isUntouched_ && isSame;
    return isSame;
}

AccountReadings AccountWorkCopy::read(const Table& archive)
{
    seen_ = archive.changeNumber();
    return {.readings = readingsOf(archive, choice_.machine), .blank = archive.blank()};
}

bool AccountWorkCopy::isWanted(const Row& archived) const
{
    if (choice_.records == Records::History && archived.date(DAT3_) != choice_.historyDate)
        return false;
    return choice_.company == u"*" || companyOfItems(archived.text(VEZA_)) == choice_.company;
}

void AccountWorkCopy::show(AccountReadings account)
{
    const RecordNumber subject = account.subject ? account.readings[*account.subject].record() : 0;
    account_ = std::move(account);
    std::erase_if(account_.readings, isDeadRow);
    std::ranges::sort(account_.readings, {}, placeOf);
    account_.subject.reset();
    shown_.clear();
    for (size_t place = 0; place < account_.readings.size(); ++place) {
        if (account_.readings[place].record() == subject)
            account_.subject = place;
        // Whoever began a reading here goes on to fill it in, also when its machine has moved to another company.
        if (account_.subject == place || isWanted(account_.readings[place]))
            shown_.push_back(place);
    }
    // Row by row over the old ones, so that a browse keeps its table and its place. Rows without a code are not shown.
    for (RecordNumber item = 1; item <= std::max<size_t>(shown_.size(), items_.count()); ++item) {
        Row work = items_.blank();
        if (item <= shown_.size()) {
            ZAPISI_RMFK_U_RACUN(account_.readings[shown_[item - 1]], work);
            work.set(ZNAK_, photos_ && photos_->has(work.date(DAT1_)) ? u"F" : u"");
        }
        if (item > items_.count()) {
            tables::mustWork(items_.append(work));
        } else if (Row present = items_.row(item); present.bytes() != work.bytes()) {
            present.copyFrom(work);
            tables::mustWork(items_.store(present));
        }
    }
}

tables::Order AccountWorkCopy::order() const
{
    return items_.orderBy(byCodeAndReading).range({choice_.machine});
}

RecordNumber AccountWorkCopy::current() const
{
    return account_.subject ? itemOf(*account_.subject) : 0;
}

RecordNumber AccountWorkCopy::itemOf(size_t place) const
{
    const auto shown = std::ranges::find(shown_, place);
    return shown == shown_.end() ? 0 : RecordNumber(shown - shown_.begin() + 1);
}

KnownReading AccountWorkCopy::known(RecordNumber item) const
{
    return {account_.readings, shown_.at(item - 1)};
}

void AccountWorkCopy::markPhotos()
{
    photos_.emplace(choice_.folder, choice_.machine);
    show(std::move(account_));
}

Step AccountWorkCopy::add(const NewItem& item) const
{
    return {[item, folder = choice_.folder, machine = choice_.machine](AccountReadings& account) {
        Row row = account.blank;
        row.set(ROBS_, machine);
        row.set(GRUP_, item.group);
        row.set(DAT1_, item.time.date());
        row.set(VEZA_, !item.machine.exists() ? item.company
                       : account.isUntouched  ? item.machine.text(JMBR_)
                                              : companyNow(folder, item.machine));
        row.set(OPIS_, newReadingKind);
        if (item.reader >= 0 && item.reader <= 99) // a longer number would read as somebody else's
            row.set(LICE_, QString::number(item.reader).rightJustified(2, u'0'));
        row.set(SAT1_, item.time.toString(u"HH:mm"));
        account.subject = account.readings.size();
        account.readings.push_back(row);
        return true;
    }};
}

Step AccountWorkCopy::PONISTI_STAVKU(RecordNumber item) const
{
    return {[known = known(item)](AccountReadings& account) {
        const std::optional<size_t> place = known.findIn(account.readings);
        if (place)
            PONISTI_RMFK_STAVKU(account.readings[*place]);
        return place.has_value();
    }};
}

Step AccountWorkCopy::cancelAll() const
{
    std::vector<Row> shown;
    for (const size_t place : shown_)
        shown.push_back(account_.readings[place]);
    return {[this, shown](AccountReadings& account) {
        std::vector<Row*> present;
        for (Row& reading : account.readings)
            if (isWanted(reading))
                present.push_back(&reading);
        const auto isSame = [](const Row& one, const Row* other) { return isSameEntry(one, *other); };
        if (!std::ranges::equal(shown, present, isSame))
            return false;
        for (Row* reading : present)
            PONISTI_RMFK_STAVKU(*reading);
        return true;
    }};
}

Result AccountWorkCopy::VRATI_RACUN_U_ARHIVU(Step& step)
{
    if (choice_.records == Records::History)
        return {};
    try {
        Result result;
        for (int attempts = 5; attempts > 0; --attempts) { // others hold a row only while they write it
            result = write(step);
            if (result != Outcome::Held)
                break;
        }
        return result;
    } catch (const std::exception& failure) { // whatever it is, only the user gives his readings up
        return {Outcome::Failed, QString::fromUtf8(failure.what())};
    }
}

Result AccountWorkCopy::write(Step& step)
{
    const auto named = [](const Result& result) { return result.named(u"2. Registar-Račun : Pokušajte kasnije"); };
    const tables::Turn turn(choice_.folder);
    if (!turn.result())
        return named(turn.result());
    Table archive(choice_.folder, APT);
    if (!archive)
        return named(archive.result());
    if (!isSameFolder(turn) || !isAsSeen(archive))
        account_ = read(archive);
    AccountReadings account = account_;
    account.subject.reset();

    if (step.doubtful.batch != 0) {
        const Result found = tables::Batch::find(choice_.folder, step.doubtful.batch);
        if (!found && found != Outcome::Missing)
            return named(found);
        const Row subject = std::exchange(step.doubtful, {}).subject;
        if (found) {
            for (size_t place = 0; place < account.readings.size() && subject.exists(); ++place)
                if (isSameEntry(account.readings[place], subject))
                    account.subject = place;
            show(std::move(account));
            return {};
        }
    }

    account.isUntouched = isUntouched_;
    const bool isThere = step.apply(account);
    if (isThere) {
        tables::Batch batch(choice_.folder);
        put(account_.readings, account, archive, batch);
        seen_ = 0;
        if (const Result result = batch.commit(); !result) {
            if (result == Outcome::Failed)
                step.doubtful = {batch.id(), account.subject ? account.readings[*account.subject] : Row()};
            return named(result == Outcome::Changed ? Outcome::Held : result); // the next attempt reads all anew
        }
        try {
            seen_ = archive.changeNumber();
        } catch (const tables::ReadFailure&) { // it is stored, and the next step reads all anew
        }
    }
    lastChange_ = turn.lastChange();
    show(std::move(account));
    return isThere ? Result() : Result(Outcome::Changed);
}

} // namespace accounts
