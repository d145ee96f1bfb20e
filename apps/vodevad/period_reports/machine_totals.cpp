#include "apps/vodevad/period_reports/machine_totals.h"

#include "platform/tables/maintenance.h"
#include "platform/tables/must_work.h"
#include "shared/accounts/reading/counters.h"
#include "shared/database/fields.h"
#include "shared/database/widths.h"
#include "shared/machines/one_spelling.h"

#include <algorithm>
#include <functional>

namespace period_reports {

using namespace database;
using protocol::WorkRow;
using tables::Row;
using tables::Table;

namespace {

WorkRow SVI_VODEVAD___ZBIROVI_ZA_PERIOD(const Place& place, Common common, const Earned& earned)
{
    WorkRow work = protocol::workRow(earned.card, earned.totals);
    work.row.set(ROBS_, earned.machine);
    work.row.set(JMBR_, place.JMBR);
    work.row.set(FIRMA_, place.FIRMA);
    work.row.set(MESTO_, earned.place.MESTO);
    work.row.set(OBJEKAT_, earned.place.OBJEKAT);
    work.row.set(ADRESA_, earned.place.ADRESA);
    if (common != Common::Company)
        work.row.set(MESTO_, place.MESTO);
    if (common == Common::Venue) {
        work.row.set(OBJEKAT_, place.OBJEKAT);
        work.row.set(ADRESA_, place.ADRESA);
    }
    if (common == Common::Company && earned.hasLeft)
        work.row.set(ADRESA_, u"= N O T  I N  C O M P A N Y =");
    if (!earned.card.exists())
        work.row.set(ROBN_, u"* ERROR - UNIT IS NOT IN H-REGISTER *");
    return work;
}

void spellAlike(std::vector<WorkRow>& rows)
{
    machines::OneSpelling spelling;
    for (WorkRow& work : rows)
        spelling.apply(work.row);
}

MachineTotals machinesAt(const QString& folder, const Period& period, const Place& place, Common common)
{
    std::vector<Earned> found;
    {
        const boxes::EC_P wait;
        Earnings earnings(period);
        if (!earnings.open(folder))
            return {};
        found = common == Common::Company ? earnings.all() : earnings.at(place, common);
    }
    std::vector<WorkRow> rows;
    for (const Earned& earned : found)
        if (standsIn(earned.place, place, common))
            rows.push_back(SVI_VODEVAD___ZBIROVI_ZA_PERIOD(place, common, earned));
    spellAlike(rows);
    if (!rows.empty())
        return rows;
    const QString nothing[] = {u"No Unit in Company"_s, u"No Unit in City"_s, u"No Unit in Object"_s}; // by Common
    boxes::C_GRESKA(nothing[int(common)] + u'\r' + period.text);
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
    const std::vector<Earned> earned = earnings.all();
    wait.reset();
    const machines::WholeNames names(folder); // people sign a page for each company
    std::map<QString, Place> companies;       // by companyKey()
    for (const Place& company : earnings.companies(earned))
        companies.emplace(companyKey(company.JMBR), names.of(company));
    if (companies.empty()) {
        boxes::C_GRESKA(u"No Company"_s);
        return {};
    }
    std::set<QString> withMachines;
    std::vector<WorkRow> rows;
    for (const Earned& each : earned) {
        const QString number = companyKey(each.place.JMBR);
        withMachines.insert(number);
        rows.push_back(SVI_VODEVAD___ZBIROVI_ZA_PERIOD(companies.at(number), Common::Company, each));
    }
    for (const auto& [number, company] : companies)
        if (!withMachines.contains(number))
            boxes::C_GRESKA(company.JMBR.trimmed() + u"  -  "_s + company.FIRMA, u"Summ of Units not found"_s);
    spellAlike(rows);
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
