#include "shared/accounts/steps/edited_reading.h"

#include "platform/tables/lacking_fields.h"
#include "platform/tables/must_work.h"
#include "platform/text/clock.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/doubts/doubts.h"
#include "shared/accounts/doubts/recent_readings.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/database/fields.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Result;
using tables::Row;

namespace {

Row withDate(Row stored, QDate day)
{
    if (stored.date(DAT0_) == stored.date(DAT1_)) // the first one, which is counted from no other day
        stored.set(DAT0_, day);
    stored.set(DAT1_, day);
    return stored;
}

} // namespace

EditedReading::EditedReading(AccountWorkCopy& account, tables::RecordNumber item)
    : account_(account), known_(account.known(item)), table_(tables::Table::inMemory(APT))
{
    Row row = table_.blank();
    tables::mustWork(table_.append(row));
    show();
    account_.workOn(item);
}

void EditedReading::show()
{
    Row work = row();
    ZAPISI_RMFK_U_RACUN(known_.row(), work);
    tables::mustWork(table_.store(work));
    isCalculated_ = false;
}

Row EditedReading::dated() const
{
    return withDate(known_.row(), row().date(DAT1_));
}

ItemValues EditedReading::countedFrom() const
{
    return account_.account().countedFrom(dated());
}

QString EditedReading::otherCompany() const
{
    const QString other = account_.account().otherCompany(dated());
    return other == row().text(VEZA_).trimmed() ? QString() : other; // it has been chosen
}

bool EditedReading::isFirst() const
{
    const Row own = dated();
    return std::ranges::all_of(account_.account().readings, [&](const Row& each) {
        return each.record() == own.record() || placeOf(own) < placeOf(each);
    });
}

bool EditedReading::isBeforeAllOthers() const
{
    return account_.account().readings.size() > 1 && isFirst();
}

bool EditedReading::isCountedFromRemoved() const
{
    return isFirst() && countedFrom().reading.isValid();
}

Row EditedReading::next() const
{
    const std::vector<Row>& readings = account_.account().readings;
    const std::optional<size_t> place = known_.findIn(readings);
    return place && *place + 1 < readings.size() ? readings[*place + 1] : Row();
}

bool EditedReading::mayBeWrongOne() const
{
    const std::vector<Row>& readings = account_.account().readings;
    const std::optional<size_t> place = known_.findIn(readings);
    const Row typed = row(), behind = next();
    if (!behind.exists() || isBegun(CountedValues::of(stored())) || isSameItem(stored(), typed))
        return false;
    const auto isChanged = [&](tables::Field counter) {
        return typed.hundredths(counter) != stored().hundredths(counter);
    };
    const auto isOfNext = [&](tables::Field counter) {
        const qint64 is = typed.hundredths(counter), then = behind.hundredths(counter);
        return isChanged(counter) && then != 0 && is >= then;
    };
    const auto isSame = [&](tables::Field counter) { return typed.hundredths(counter) == behind.hundredths(counter); };
    const bool isOfZero = kindOf(behind.text(OPIS_)) == ReadingKind::Zero && (isChanged(ULAZ1_) || isChanged(IZLA1_))
                          && isSame(ULAZ1_) && isSame(IZLA1_);
    const bool isEmptied = kindOf(typed.text(OPIS_)) == ReadingKind::Play && stored().hundredths(ULAZ1_) != 0
                           && typed.hundredths(ULAZ1_) == 0 && typed.hundredths(IZLA1_) == 0;
    // He has pressed New, and does not stand there.
    const bool isBesideNew = std::any_of(readings.begin() + long(*place) + 1, readings.end(),
                                         [](const Row& each) { return isBegun(CountedValues::of(each)); })
                             && (isChanged(ULAZ1_) || isChanged(IZLA1_));
    const bool isAskedAbout =
        isEmptied || isBesideNew || isOfZero || !RecentReadings(readings).holds(*place)
        || (kindOf(behind.text(OPIS_)) == ReadingKind::Play && (isOfNext(ULAZ1_) || isOfNext(IZLA1_)));
    return isAskedAbout && !settlesDoubt();
}

bool EditedReading::settlesDoubt() const
{
    // The next one's profit may wait for CALCULATION then.
    const auto doubts = [](const AccountReadings& account) {
        std::pair<int, int> count; // others, and all
        for (const Doubt& doubt : doubtsOf(account.readings, text::today()))
            if (doubt.isRecent)
                count.first += doubt.kind != Doubt::Profit, ++count.second;
        return count;
    };
    AccountReadings account = account_.account();
    const auto before = doubts(account);
    return step().apply(account) && doubts(account) < before;
}

void EditedReading::OBRACUNAJ_JEDNU_STAVKU1()
{
    Row work = row();
    OBRACUNAJ_JEDNU_STAVKU(countedFrom(), work);
    tables::mustWork(table_.store(work));
    isCalculated_ = true;
}

Step EditedReading::step() const
{
    return {[known = known_, typed = row(), isCalculated = isCalculated_](AccountReadings& account) {
        account.subject = known.findIn(account.readings);
        if (!account.subject)
            return false;
        Row& reading = account.readings[*account.subject];
        const ItemValues before = account.countedFrom(withDate(reading, typed.date(DAT1_)));
        copyEntry(typed, reading);
        if (isCalculated)
            OBRACUNAJ_JEDNU_STAVKU(before, reading);
        return true;
    }};
}

Result EditedReading::store()
{
    for (;;) {
        const bool wasDoubtful = doubtful_.has_value();
        if (!wasDoubtful && isSameItem(known_.row(), row()))
            return {};
        Step step = wasDoubtful ? *std::exchange(doubtful_, {}) : this->step();
        const Result result = account_.VRATI_RACUN_U_ARHIVU(step);
        if (step.doubtful.batch != 0)
            doubtful_ = step;
        if (!result)
            return result;
        const AccountReadings& account = account_.account();
        if (!account.subject)
            return tables::Outcome::Changed;
        known_ = {account.readings, *account.subject};
        if (!wasDoubtful || isSameEntry(known_.row(), row())) {
            show();
            return {};
        }
    }
}

void EditedReading::giveUp()
{
    if (doubtful_)
        account_.giveUp(*doubtful_);
    doubtful_.reset();
    show();
}

Result EditedReading::readAgain()
{
    const Result result = account_.readAgain();
    if (result && isCalculated_)
        OBRACUNAJ_JEDNU_STAVKU1();
    return result;
}

Result EditedReading::hasRoom(const Row& typed) const
{
    if (*known_.row().structure() == *typed.structure())
        return {};
    const tables::Table archive(account_.choice().folder, APT, tables::Access::Reading);
    Row values = typed;
    (void)values.setWhole(MERVO_, 0); // a note, not entered
    return archive ? tables::hasFieldsFor(archive, values) : Result();
}

} // namespace accounts
