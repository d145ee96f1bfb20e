#include "shared/accounts/steps/edited_reading.h"

#include "platform/tables/lacking_fields.h"
#include "platform/tables/must_work.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"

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

ItemValues EditedReading::countedFrom() const
{
    return account_.account().countedFrom(withDate(known_.row(), row().date(DAT1_)));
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
    doubtful_.reset();
    show();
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
