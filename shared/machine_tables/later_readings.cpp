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

std::optional<Period> periodToReport(const QString& dataFolder, const Period& period, const QString& machine)
{
    if (period.kind == Period::Kind::Full)
        return period;
    const QString later = session::laterYear(dataFolder);
    if (later.isEmpty())
        return period;
    const session::DatabaseAddress address(dataFolder);
    if (totalsIn(dataFolder, period, machine)
        == totalsIn(files::native(address.withYear(later).text()), period, machine))
        return period;

    const QString name = settings::tableText(period);
    const QString text = u"%1:;the year %2 holds other readings (%3).;"
                         "Make this report there: here money is missing or wrong.; ;"
                         "Godina %2 ima druga čitanja za taj period.;"
                         "Napravite ovaj izveštaj tamo: ovde novac nedostaje ili nije tačan."_s;
    if (!boxes::wantsRisk(text.arg(session::firmAndYear(dataFolder), later, name), name, u"Cancel"_s,
                          u"Go on in "_s + address.year()))
        return {};
    Period known = period;
    known.remark = u"  (NEPOTPUNO, INCOMPLETE: SEE %1)"_s.arg(later);
    known.text += known.remark;
    return known;
}

} // namespace machine_tables
