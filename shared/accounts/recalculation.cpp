#include "shared/accounts/recalculation.h"

#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/accounts/account_rules.h"
#include "shared/database/fields.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Result;
using tables::Row;

Result OBRACUNAJ_RACUN(AccountWorkCopy& account)
{
    return account.VRATI_RACUN_U_ARHIVU({[](Account& all) {
        calculateAll(all.readings);
        return true;
    }});
}

bool sumsAgree(qint64 electronic, qint64 mechanical, qint64 ratio)
{
    return electronic / 100 == text::multiply(mechanical, ratio) / 100;
}

ProfitSums ProfitSums::of(const AccountWorkCopy& account)
{
    ProfitSums sums;
    account.items().forEach(account.order(), [&](const Row& row) {
        const auto add = [&](qint64& sum, Field field) { sum = text::add(sum, row.hundredths(field)); };
        add(sums.electronicInOut, ZARA1_);
        add(sums.mechanicalInOut, ZARA2_);
        add(sums.electronicBetWin, ZARA3_);
        add(sums.mechanicalBetWin, ZARA4_);
        return true;
    });
    return sums;
}

Verdict OBRACUNAJ_SVE_STAVKE(AccountWorkCopy& account, qint64 ratio)
{
    Verdict verdict{.stored = OBRACUNAJ_RACUN(account), .sums = ProfitSums::of(account)};
    const ProfitSums& sums = verdict.sums;
    const bool agree = sumsAgree(sums.electronicInOut, sums.mechanicalInOut, ratio);
    const QList<QDate> lower = daysOfLower(account.account().readings);
    verdict.isFine = agree && lower.empty();
    verdict.title = verdict.isFine ? u"OK"_s : u"WARNING"_s;
    const auto whole = [](qint64 sum) { return text::numberText(text::withDecimals(sum, 2, 0), 0); };
    verdict.text = u"Electronic counter suma IN-OUT for period = "_s + whole(sums.electronicInOut)
                   + u"\rMechanic counter suma  IN-OUT for period = "_s + whole(sums.mechanicalInOut)
                   + (agree ? u"\r \rELECTRONIC AND MECHANICAL COUNTERS ARE IDENTICAL"
                              "\rElektronski i mehanički brojač su isti/identični"_s
                            : u"\r \rELECTRONIC AND MECHANICAL COUNTERS ARE DIFFERENT"
                              "\rElektronski i mehanički brojač su različiti"_s);
    if (!lower.empty()) {
        constexpr qsizetype mostDays = 5; // the latest
        QStringList days;
        for (const QDate day : lower.last(std::min(lower.size(), mostDays)))
            days += text::dateText(day);
        verdict.text += u"\r \rCOUNTER LOWER THAN BEFORE: %1\r"
                        "This reading or the one before it is mistyped, or has a wrong date: correct it.\r"
                        "Memory cleared: enter a reading of type CMC with 0 before it.\r"
                        "Brojač niži od prethodnog: ispravi ovo ili prethodno čitanje.\r"
                        "Nuliranje: pre njega unesi čitanje tipa CMC sa 0."_s.arg(days.join(u", "));
    }
    return verdict;
}

} // namespace accounts
