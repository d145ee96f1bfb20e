#include "apps/vodevad/period_reports/machine_totals.h"

#include "platform/tables/maintenance.h"
#include "platform/tables/must_work.h"
#include "shared/accounts/reading/counters.h"
#include "shared/database/fields.h"
#include "shared/database/widths.h"

#include <algorithm>
#include <functional>
#include <set>

namespace period_reports {

using namespace database;
using protocol::WorkRow;
using tables::Row;
using tables::Table;

namespace {

// Adds the row of a machine to the paper of the place.
void SVI_VODEVAD___ZBIROVI_ZA_PERIOD(const Period& period, const Place& place, Common common, const Earned& earned,
                                     std::vector<WorkRow>& rows)
{
    const accounts::AccountTotals& totals = earned.totals;
    const bool isMarked = common == Common::Company && earned.hasLeft;
    if (isMarked && period.kind != Period::Kind::Full && totals.N_PROFIT == 0 && totals.N_PROVIZIJA1 == 0
        && totals.E_PROFIT == 0) // start and test money belongs to the gross sum of its month
        return;
    Row& row = rows.emplace_back(protocol::workRow(earned.card, totals)).row;
    row.set(ROBS_, earned.machine);
    row.set(JMBR_, place.JMBR);
    row.set(FIRMA_, place.FIRMA);
    row.set(MESTO_, common == Common::Company ? earned.place.MESTO : place.MESTO);
    const Place& venue = common == Common::Venue ? place : earned.place;
    row.set(OBJEKAT_, venue.OBJEKAT);
    row.set(ADRESA_, isMarked ? u"= N O T  I N  C O M P A N Y ="_s : venue.ADRESA);
    if (!earned.card.exists())
        row.set(ROBN_, u"* ERROR - UNIT IS NOT IN H-REGISTER *");
}

MachineTotals machinesAt(const QString& folder, const Period& period, const Place& place, Common common)
{
    std::vector<WorkRow> rows;
    {
        const boxes::EC_P wait;
        Earnings earnings(period);
        if (!earnings.open(folder))
            return {};
        for (const Earned& earned : earnings.at(place, common))
            SVI_VODEVAD___ZBIROVI_ZA_PERIOD(period, place, common, earned, rows);
    }
    if (!rows.empty())
        return rows;
    const QString nothing[] = {{}, u"No Unit in Company"_s, u"No Unit in City"_s, u"No Unit in Object"_s}; // by Common
    boxes::C_GRESKA(nothing[int(common)]);
    return {};
}

} // namespace

MachineTotals SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(const QString& folder, const Period& period, const Place& venue)
{
    return machinesAt(folder, period, venue, Common::Venue);
}

MachineTotals SVI_VODEVAD_U_MESTU_ZA_PERIOD(const QString& folder, const Period& period, const Place& city)
{
    return machinesAt(folder, period, city, Common::City);
}

MachineTotals SVI_VODEVAD_U_FIRMI_ZA_PERIOD(const QString& folder, const Period& period, const Place& company)
{
    return machinesAt(folder, period, company, Common::Company);
}

MachineTotals SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(const QString& folder, const Period& period)
{
    std::optional<boxes::EC_P> wait(std::in_place, u"Forming"_s);
    Earnings earnings(period);
    if (!earnings.open(folder))
        return {};
    const std::vector<Earned> earned = earnings.at({}, Common::Nothing);
    wait.reset();
    std::map<QString, Place> companies = earnings.companies();
    std::set<QString> withMachines;
    std::vector<WorkRow> rows;
    for (const Earned& each : earned) {
        const QString number = companyKey(each.place.JMBR);
        const Place named{.JMBR = each.place.JMBR, .FIRMA = each.place.FIRMA}; // its last machine may have left
        withMachines.insert(number);
        SVI_VODEVAD___ZBIROVI_ZA_PERIOD(period, companies.try_emplace(number, named).first->second, Common::Company,
                                        each, rows);
    }
    if (companies.empty()) {
        boxes::C_GRESKA(u"No Company"_s);
        return {};
    }
    for (const auto& [number, company] : companies)
        if (!withMachines.contains(number))
            boxes::C_GRESKA(company.JMBR.trimmed() + u"  -  "_s + company.FIRMA, u"Summ of Units not found"_s);
    std::ranges::stable_sort(rows, {}, [](const WorkRow& work) {
        const Row& row = work.row;
        return std::tuple(row.stored(JMBR_), row.stored(OBJEKAT_), row.stored(MESTO_), row.stored(GRUP_),
                          row.stored(ROBS_));
    });
    return rows;
}

Table companyTotals(const Table& machines)
{
    constexpr Field summed[] = {BROJAC_, ZARA1_, ZARA2_, ZARA3_, ZARA4_,  PROV0_,
                                PROV1_,  ZNETO_, ZNETU_, PNETO_, PNETO0_, PNETO1_};
    static_assert(accounts::holdsEachPair(summed, std::identity(), {&accounts::CounterPair::profit}));
    // One that has moved within its company has a row at each venue, and is still one machine.
    Table each = protocol::RADNADBF(), totals = protocol::RADNADBF();
    const char* const machine = "JMBR_+ROBS_";
    tables::mustWork(
        tables::totalByKey(machines, machines.orderBy(machine), machine, std::span(summed).subspan(1), each));
    tables::mustWork(tables::totalByKey(each, each.orderBy("JMBR_"), "JMBR_", summed, totals));
    return totals;
}

} // namespace period_reports
