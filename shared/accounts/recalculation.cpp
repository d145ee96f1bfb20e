#include "shared/accounts/recalculation.h"

#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/database/fields.h"

namespace accounts {

using namespace database;
using tables::RecordNumber;
using tables::Row;

void OBRACUNAJ_JEDNU_STAVKU1(AccountWorkCopy& account, RecordNumber item)
{
    Row row = account.items().row(item);
    OBRACUNAJ_JEDNU_STAVKU(account.previousOf(item), row);
    account.store(row);
}

bool sumsAgree(qint64 electronic, qint64 mechanical, qint64 ratio)
{
    return electronic / 100 == text::multiply(mechanical, ratio) / 100;
}

ProfitSums OBRACUNAJ_RACUN(AccountWorkCopy& account)
{
    ProfitSums sums;
    for (const RecordNumber item : account.order().records()) {
        OBRACUNAJ_JEDNU_STAVKU1(account, item);
        const Row row = account.items().row(item);
        const auto add = [&](qint64& sum, Field field) { sum = text::add(sum, row.hundredths(field)); };
        add(sums.electronicInOut, ZARA1_);
        add(sums.mechanicalInOut, ZARA2_);
        add(sums.electronicBetWin, ZARA3_);
        add(sums.mechanicalBetWin, ZARA4_);
    }
    return sums;
}

Verdict OBRACUNAJ_SVE_STAVKE(AccountWorkCopy& account, qint64 ratio)
{
    Verdict verdict;
    verdict.sums = OBRACUNAJ_RACUN(account);
    const ProfitSums& sums = verdict.sums;
    verdict.agrees = sumsAgree(sums.electronicInOut, sums.mechanicalInOut, ratio);
    verdict.title = verdict.agrees ? u"OK"_s : u"WARNING"_s;
    const auto whole = [](qint64 sum) { return text::numberText(text::withDecimals(sum, 2, 0), 0); };
    verdict.text = u"Electronic counter suma IN-OUT for period = "_s + whole(sums.electronicInOut)
                   + u"\rMechanic counter suma  IN-OUT for period = "_s + whole(sums.mechanicalInOut)
                   + (verdict.agrees ? u"\r \rELECTRONIC AND MECHANICAL COUNTERS ARE IDENTICAL"
                                       "\rElektronski i mehanički brojač su isti/identični"_s
                                     : u"\r \rELECTRONIC AND MECHANICAL COUNTERS ARE DIFFERENT"
                                       "\rElektronski i mehanički brojač su različiti"_s);
    return verdict;
}

} // namespace accounts
