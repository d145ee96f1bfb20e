#include "testing/account_station.h"

#include "shared/accounts/recalculation.h"
#include "shared/database/fields.h"

namespace station {

using namespace database;
using tables::RecordNumber;
using tables::Row;

void editAtRandom(accounts::AccountWorkCopy& account, std::mt19937& random)
{
    const auto oneOf = [&](unsigned count) { return random() % count; };
    const RecordNumber taken = account.items().count();
    for (RecordNumber item = 1; item <= taken; ++item) {
        Row row = account.items().row(item);
        switch (oneOf(10)) {
        case 0: account.PONISTI_STAVKU(item); continue;
        case 1: (void)row.setWhole(ULAZ1_, row.whole(ULAZ1_) + oneOf(1000)); break;
        case 2: row.set(VEZA_, QString::number(oneOf(5))); break;
        case 3: row.set(OPIS_, u"TEST"); break;
        case 8: row.set(DAT1_, row.date(DAT1_).addDays(oneOf(30))); break;
        case 9: row.set(DAT1_, QDate()); break;
        default: continue;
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

} // namespace station
