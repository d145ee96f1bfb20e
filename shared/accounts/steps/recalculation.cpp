#include "shared/accounts/steps/recalculation.h"

#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/database/fields.h"

namespace accounts {

using namespace database;
using tables::Result;
using tables::Row;

Result OBRACUNAJ_RACUN(AccountWorkCopy& account)
{
    return account.VRATI_RACUN_U_ARHIVU({[](AccountReadings& all) {
        calculateAll(all.readings);
        return true;
    }});
}

bool sumsAgree(qint64 electronic, qint64 mechanical, qint64 ratio)
{
    return electronic / 100 == text::multiply(mechanical, ratio) / 100;
}

Verdict OBRACUNAJ_SVE_STAVKE(AccountWorkCopy& account, qint64 ratio)
{
    Verdict verdict{.stored = OBRACUNAJ_RACUN(account)};
    auto& sums = verdict.sums;
    account.items().forEach(account.order(), [&](const Row& row) {
        if (isSummedApart(kindOf(row.text(OPIS_))))
            return true;
        for (size_t pair = 0; pair < counterPairs.size(); ++pair)
            sums[pair] = text::add(sums[pair], row.hundredths(counterPairs[pair].profit));
        return true;
    });
    verdict.agrees = sumsAgree(sums[ElectronicInOut], sums[MechanicalInOut], ratio);
    verdict.title = verdict.agrees ? u"OK"_s : u"WARNING"_s;
    const auto whole = [](qint64 sum) { return text::numberText(text::withDecimals(sum, 2, 0), 0); };
    verdict.text = u"Electronic counter suma IN-OUT for period = "_s + whole(sums[ElectronicInOut])
                   + u"\rMechanic counter suma  IN-OUT for period = "_s + whole(sums[MechanicalInOut])
                   + (verdict.agrees ? u"\r \rELECTRONIC AND MECHANICAL COUNTERS ARE IDENTICAL"
                                       "\rElektronski i mehanički brojač su isti/identični"_s
                                     : u"\r \rELECTRONIC AND MECHANICAL COUNTERS ARE DIFFERENT"
                                       "\rElektronski i mehanički brojač su različiti"_s);
    return verdict;
}

} // namespace accounts
