#include "apps/vodevad/period_reports/machine_totals.h"

#include "platform/tables/must_work.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/database.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"
#include "shared/machine_tables/period_sums.h"

#include <algorithm>
#include <set>

namespace period_reports {

using namespace database;
using accounts::AccountTotals;
using machine_tables::Account;
using protocol::WorkRow;
using tables::Access;
using tables::Row;
using tables::Table;

namespace {

const QString registerTitle = u"Unit Register"_s;
const QString itemsTitle = u"List of unit account"_s;

using Machines = std::map<QString, Row>; // by code: a code that the register holds twice still has one account

WorkRow SVI_VODEVAD___ZBIROVI_ZA_PERIOD(const Place& place, Common common, const Row& machine,
                                        const AccountTotals& totals)
{
    WorkRow work = protocol::workRow(machine, totals);
    work.row.set(JMBR_, place.JMBR);
    work.row.set(FIRMA_, place.FIRMA);
    if (common != Common::Company)
        work.row.set(MESTO_, place.MESTO);
    if (common == Common::Venue) {
        work.row.set(OBJEKAT_, place.OBJEKAT);
        work.row.set(ADRESA_, place.ADRESA);
    }
    return work;
}

// Few machines: their items are reached through the index.
MachineTotals machinesStandingIn(const QString& folder, const Period& period, const Place& place, Common common)
{
    const Table machines(folder, APS, Access::Reading);
    if (!okOrReport(machines.result(), registerTitle))
        return {};
    Machines there;
    machines.forEach([&](const Row& machine) {
        if (!isDeadRow(machine) && standsIn(Place::of(machine), place, common))
            there.try_emplace(machine.text(ROBS_), machine);
        return true;
    });
    if (there.empty()) {
        boxes::C_GRESKA(common == Common::City ? u"No Unit in City"_s : u"No Unit in Object"_s);
        return {};
    }
    const Table items(folder, APT, Access::Reading);
    if (!okOrReport(items.result(), itemsTitle))
        return {};

    const QString company = accounts::companyOfItems(place.JMBR);
    boxes::Progress progress(qint64(there.size()));
    std::vector<WorkRow> rows;
    for (const auto& [code, machine] : there) {
        std::vector<Row> own = machine_tables::NAPRAVI_SKUP_STAVKI(items, code, period);
        std::erase_if(own, [&](const Row& item) { return !holds(item, VEZA_, company); });
        rows.push_back(SVI_VODEVAD___ZBIROVI_ZA_PERIOD(place, common, machine, machine_tables::UNIT_RACUN_ZBIRNO(own)));
        progress.step();
    }
    return rows;
}

// The register by company, and the sums of all accounts: one pass over each table serves any number of companies.
class Companies {
public:
    explicit Companies(const Period& period) : period_(period) {}

    bool read(const QString& folder);
    std::vector<Place> all() const;
    std::optional<std::vector<WorkRow>> rowsOf(const Place& company) const; // nothing after a box: it has no machines

private:
    struct Company {
        Place place;
        Machines machines = {};
    };

    void readRegister();
    void addThoseWithoutMachines(const Table& names);
    Row formerMachine(const Account& account) const;
    bool counts(const Account& leaver) const;
    WorkRow rowOfLeaver(const Place& company, const Account& account) const;
    AccountTotals totalsOf(const Account& account) const;

    const Period period_;
    Table machines_, history_, items_;
    tables::Order machinesByCode_, historyByCode_;
    std::map<QString, Company> companies_; // by the trimmed number
    std::set<Account> running_;
    std::map<Account, machine_tables::AccountSums> sums_;
    std::multimap<QString, Account> leavers_; // by Account::company
    std::map<QString, QString> owners_; // the one company that lists them, where old data hold two with that beginning
};

bool Companies::read(const QString& folder)
{
    machines_ = Table(folder, APS, Access::Reading);
    if (!okOrReport(machines_.result(), registerTitle))
        return false;
    history_ = Table(folder, APSI, Access::Reading);
    if (history_.result() == tables::Outcome::Missing)
        history_ = Table::inMemory(APSI);
    if (!okOrReport(history_.result(), u"Unit History Register"_s))
        return false;
    items_ = Table(folder, APT, Access::Reading);
    if (!okOrReport(items_.result(), itemsTitle))
        return false;

    const boxes::EC_P wait(u"Forming"_s);
    machinesByCode_ = machines_.orderBy(byCode);
    historyByCode_ = history_.orderBy(byCode);
    readRegister();
    sums_ = machine_tables::SVI_RACUNI_ZAPERIOD(items_, period_, machine_tables::SumsBy::MachineAndCompany,
                                                [&wait] { wait.step(); });
    for (const auto& [account, sums] : sums_) {
        if (!running_.contains(account))
            leavers_.emplace(account.company, account);
    }
    addThoseWithoutMachines(Table(folder, APFIR, Access::Reading)); // held by others: no reason to refuse the report
    return true;
}

void Companies::readRegister()
{
    machines_.forEach([&](const Row& machine) {
        const Place place = Place::of(machine);
        auto& [number, company] = *companies_.try_emplace(place.JMBR.trimmed(), Company{place}).first;
        const QString ofItems = accounts::companyOfItems(company.place.JMBR);
        owners_.try_emplace(ofItems, number);
        if (!isDeadRow(machine)) {
            company.machines.try_emplace(machine.text(ROBS_), machine);
            running_.insert({machine.text(ROBS_), ofItems});
        }
        return true;
    });
}

// What a company earned stays its own when its last machine leaves, and no reading is lost for want of a company.
void Companies::addThoseWithoutMachines(const Table& names)
{
    std::map<QString, Place> missing; // by Account::company
    for (const auto& [ofItems, leaver] : leavers_) {
        if (counts(leaver))
            missing.try_emplace(ofItems, Place{.JMBR = ofItems});
    }
    for (const auto& [ofItems, number] : owners_)
        missing.erase(ofItems);
    if (missing.erase(QString()) != 0)
        companies_.try_emplace(QString());

    names.forEach([&](const Row& company) {
        const auto found = missing.find(accounts::companyOfItems(company.text(FMBR_)));
        if (found != missing.end() && found->second.FIRMA.isEmpty())
            found->second = {.JMBR = company.text(FMBR_), .FIRMA = company.text(FNAME_)};
        return true;
    });
    for (auto& [ofItems, place] : missing) {
        for (auto [leaver, end] = leavers_.equal_range(ofItems); place.FIRMA.isEmpty() && leaver != end; ++leaver) {
            const Row machine = formerMachine(leaver->second);
            if (accounts::companyOfItems(machine.text(JMBR_)) == ofItems)
                place = {.JMBR = machine.text(JMBR_), .FIRMA = machine.text(FIRMA_)};
        }
        companies_.try_emplace(place.JMBR.trimmed(), Company{place});
    }
}

std::vector<Place> Companies::all() const
{
    std::vector<Place> places;
    for (const auto& [number, company] : companies_) {
        places.push_back(company.place);
        if (number.isEmpty() && places.back().FIRMA.trimmed().isEmpty())
            places.back().FIRMA = u"No company - Bez firme"_s;
    }
    return places;
}

AccountTotals Companies::totalsOf(const Account& account) const
{
    const auto found = sums_.find(account);
    return found == sums_.end() ? AccountTotals() : found->second.totals;
}

// The machine as it went into the history together with the item that was booked to the company first. Before a
// machine got its first company it is the one of the register.
Row Companies::formerMachine(const Account& account) const
{
    const Row first = items_.row(sums_.at(account).firstItem);
    if (account.company.isEmpty() && first.isBlank(DAT3_))
        return machines_.row(machinesByCode_.seek({account.machine}));
    Row found;
    history_.forEach(historyByCode_.range({account.machine}), [&](const Row& machine) {
        if (machine.date(DATOTP_) == first.date(DAT3_))
            found = machine;
        return !found.exists();
    });
    return found;
}

// Whether a machine that left stays on the paper: a month keeps its sums, whatever leaves later.
bool Companies::counts(const Account& leaver) const
{
    const AccountTotals totals = totalsOf(leaver);
    return (period_.kind == Period::Kind::Full && !leaver.company.isEmpty()) || totals.E_PROFIT != 0
           || totals.N_PROFIT != 0 || totals.N_PROVIZIJA0 != 0 || totals.N_PROVIZIJA1 != 0;
}

WorkRow Companies::rowOfLeaver(const Place& company, const Account& account) const
{
    const Row machine = formerMachine(account);
    WorkRow work = SVI_VODEVAD___ZBIROVI_ZA_PERIOD(company, Common::Company, machine, totalsOf(account));
    work.row.set(ROBS_, account.machine);
    work.row.set(ADRESA_, u"= N O T  I N  C O M P A N Y =");
    if (!machine.exists())
        work.row.set(ROBN_, u"* ERROR - UNIT IS NOT IN H-REGISTER *");
    return work;
}

std::optional<std::vector<WorkRow>> Companies::rowsOf(const Place& company) const
{
    const auto registered = companies_.find(company.JMBR.trimmed());
    const bool isRegistered = registered != companies_.end();
    const QString ofItems = accounts::companyOfItems(isRegistered ? registered->second.place.JMBR : company.JMBR);
    const auto owner = owners_.find(ofItems);
    const auto [leaver, end] = owner == owners_.end() || owner->second == company.JMBR.trimmed()
                                   ? leavers_.equal_range(ofItems)
                                   : std::pair(leavers_.end(), leavers_.end());
    std::vector<WorkRow> rows;
    if (isRegistered) {
        for (const auto& [code, machine] : registered->second.machines)
            rows.push_back(
                SVI_VODEVAD___ZBIROVI_ZA_PERIOD(company, Common::Company, machine, totalsOf({code, ofItems})));
    }
    if (rows.empty() && leaver == end) {
        boxes::C_GRESKA(u"No Unit in Company"_s);
        return {};
    }
    for (const auto& [number, left] : std::ranges::subrange(leaver, end)) {
        if (counts(left))
            rows.push_back(rowOfLeaver(company, left));
    }
    return rows;
}

} // namespace

bool standsIn(const Place& machine, const Place& place, Common common)
{
    const auto same = [](QStringView one, QStringView other) { return one.trimmed() == other.trimmed(); };
    return same(machine.JMBR, place.JMBR) && (common == Common::Company || same(machine.MESTO, place.MESTO))
           && (common != Common::Venue || same(machine.OBJEKAT, place.OBJEKAT));
}

MachineTotals SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(const QString& folder, const Period& period, const Place& venue)
{
    return machinesStandingIn(folder, period, venue, Common::Venue);
}

MachineTotals SVI_VODEVAD_U_MESTU_ZA_PERIOD(const QString& folder, const Period& period, const Place& city)
{
    return machinesStandingIn(folder, period, city, Common::City);
}

MachineTotals SVI_VODEVAD_U_FIRMI_ZA_PERIOD(const QString& folder, const Period& period, const Place& company)
{
    Companies companies(period);
    return companies.read(folder) ? companies.rowsOf(company) : std::nullopt;
}

MachineTotals SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(const QString& folder, const Period& period)
{
    Companies companies(period);
    if (!companies.read(folder))
        return {};
    const std::vector<Place> all = companies.all();
    if (all.empty()) {
        boxes::C_GRESKA(u"No Company"_s);
        return {};
    }
    std::vector<WorkRow> rows;
    for (const Place& company : all) {
        if (MachineTotals own = companies.rowsOf(company))
            std::ranges::move(*own, std::back_inserter(rows));
        else
            boxes::C_GRESKA(company.JMBR.trimmed() + u"  -  "_s + company.FIRMA, u"Summ of Units not found"_s);
    }
    std::ranges::sort(rows, {}, [](const WorkRow& work) {
        const Row& row = work.row;
        return std::tuple(row.stored(JMBR_), row.stored(OBJEKAT_), row.stored(GRUP_), row.stored(ROBS_));
    });
    return rows;
}

Table companyTotals(const Table& machines)
{
    constexpr Field summed[] = {ZARA1_, ZARA2_, ZARA3_, ZARA4_,  PROV0_,  PROV1_,
                                ZNETO_, ZNETU_, PNETO_, PNETO0_, PNETO1_, BROJAC_};
    Table totals = protocol::RADNADBF();
    tables::mustWork(tables::totalByKey(machines, machines.orderBy("JMBR_"), "JMBR_", summed, totals));
    return totals;
}

} // namespace period_reports
