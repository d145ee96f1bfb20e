#include "testing/account_station.h"

#include "platform/tables/must_work.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/fields.h"
#include "testing/typed_reading.h"

namespace station {

using namespace database;
using tables::Outcome;
using tables::Result;
using tables::Row;

Work& Work::operator+=(const Work& other)
{
    readings += other.readings;
    mysteries += other.mysteries;
    refused += other.refused;
    return *this;
}

namespace {

Result insist(const std::function<Result()>& step)
{
    Result answer;
    do
        answer = step();
    while (answer == Outcome::Held);
    return answer;
}

} // namespace

Work workAtRandom(accounts::AccountWorkCopy& account, std::mt19937& random)
{
    const auto oneOf = [&](qint64 count) { return qint64(random() % quint64(count)); };
    const qint64 shown = account.order().count();
    const tables::RecordNumber item = shown == 0 ? 0 : tables::RecordNumber(1 + oneOf(shown));
    const Row row = account.items().row(item);
    const auto type = [&](const std::function<void(Row&)>& change) {
        accounts::EditedReading reading(account, item);
        typeInto(reading, change);
        return insist([&] { return reading.store(); });
    };
    accounts::Step step;
    Result answer;
    Work done;
    switch (const qint64 kind = item == 0 ? 0 : oneOf(8)) {
    case 0:
    case 1:
        step = account.add({.time = {QDate(2014, 3, 1).addDays(oneOf(60)), QTime(9, 0)}});
        done.readings = 1;
        break;
    case 2:
        step = account.PONISTI_STAVKU(item);
        done = {-1, -row.whole(MISTERY1_)};
        break;
    case 3: answer = insist([&] { return accounts::OBRACUNAJ_RACUN(account); }); break;
    default:
        answer = type([&](Row& reading) {
            (void)reading.setWhole(MISTERY1_, row.whole(MISTERY1_) + 1);
            (void)reading.setWhole(ULAZ1_, oneOf(100'000));
            if (kind == 4)
                reading.set(DAT1_, row.date(DAT1_).addDays(oneOf(9) - 4));
        });
        done.mysteries = 1;
    }
    if (step.apply)
        answer = insist([&] { return account.VRATI_RACUN_U_ARHIVU(step); });
    if (answer == Outcome::Changed)
        return {.refused = 1};
    tables::mustWork(answer);
    return done;
}

} // namespace station
