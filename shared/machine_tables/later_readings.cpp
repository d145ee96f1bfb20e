#include "shared/machine_tables/later_readings.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "shared/database/layouts.h"
#include "shared/machine_tables/period_sums.h"
#include "shared/session/database_address.h"
#include "shared/session/later_year.h"

namespace machine_tables {

namespace {

// What a report can show of the period, by machine and company.
std::map<SummedAccount, accounts::AccountTotals> totalsIn(const QString& dataFolder, const Period& period,
                                                          const QString& machine)
{
    std::map<SummedAccount, accounts::AccountTotals> totals;
    const tables::Table items(dataFolder, database::APT, tables::Access::Reading);
    if (!machine.isEmpty()) {
        totals[{machine}] = UNIT_RACUN_ZBIRNO(NAPRAVI_SKUP_STAVKI(items, machine, period));
    } else if (items) {
        const boxes::EC_P wait;
        for (const auto& [account, sums] :
             SVI_RACUNI_ZAPERIOD(items, period, SumsBy::MachineAndCompany, [&wait] { wait.step(); }))
            if (sums.totals.brojac_stavki > 0)
                totals[account] = sums.totals;
    }
    for (auto& [account, sums] : totals)
        sums.END_DAT3 = {}; // a transfer of the next year marks what was read in this one, and changes no sum
    return totals;
}

} // namespace

Period periodToReport(const QString& dataFolder, const Period& period, const QString& machine)
{
    const QString later = period.kind == Period::Kind::Full ? QString() : session::laterYear(dataFolder);
    if (later.isEmpty()
        || totalsIn(dataFolder, period, machine)
               == totalsIn(files::native(session::DatabaseAddress(dataFolder).withYear(later).text()), period, machine))
        return period;
    Period known = period;
    known.remark = u"  (NEPOTPUNO, INCOMPLETE: SEE %1)"_s.arg(later);
    known.text += known.remark;
    return known;
}

} // namespace machine_tables
