#include "apps/vodevad/period_reports/earnings.h"

#include "platform/files/long_work.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"
#include "shared/machine_tables/period_sums.h"

#include <QSet>

#include <algorithm>

namespace period_reports {

using namespace database;
using accounts::MachineCard;
using tables::Access;
using tables::RecordNumber;
using tables::Row;
using tables::Table;

namespace {

// Old data have readings without a company, of a machine whose card had none yet.
QString companyOf(const Row& reading, const MachineCard* card)
{
    return reading.isBlank(VEZA_) && card ? card->company : accounts::companyOfItems(reading.text(VEZA_));
}

QString keyOf(const Place& place, Common common)
{
    return common == Common::Company
               ? companyKey(place.JMBR)
               : venueKey(place.JMBR, place.MESTO, common == Common::Venue ? place.OBJEKAT : QString());
}

} // namespace

bool standsIn(const Place& machine, const Place& place, Common common)
{
    return keyOf(machine, common) == keyOf(place, common);
}

bool Earnings::open(const QString& folder)
{
    machines_ = Table::copyOf(folder, APS);
    if (!okOrReport(machines_.result(), u"Unit Register"_s))
        return false;
    history_ = Table::copyOf(folder, APSI);
    if (history_.result() == tables::Outcome::Missing)
        history_ = Table::inMemory(APSI);
    if (!okOrReport(history_.result(), u"Unit History Register"_s))
        return false;
    items_ = Table(folder, APT, Access::Reading);
    if (!okOrReport(items_.result(), u"List of unit account"_s))
        return false;
    cards_.emplace(machines_, history_, items_);
    readRegister(folder);
    return true;
}

void Earnings::readRegister(const QString& folder)
{
    const auto addVenue = [](std::vector<Place>& venues, const Place& venue) {
        if (std::ranges::none_of(venues, [&](const Place& known) { return standsIn(known, venue, Common::Venue); }))
            venues.push_back(venue);
    };
    machines_.forEach([&](const Row& machine) {
        const Place place = Place::of(machine);
        const QString company = companyKey(place.JMBR);
        const Place named{.JMBR = place.JMBR, .FIRMA = place.FIRMA};
        Company& own = registered_.try_emplace(company, Company{named}).first->second;
        own.hasMachines = own.hasMachines || !isDeadRow(machine);
        companies_.try_emplace(accounts::companyOfItems(place.JMBR), named);
        venues_.insert(keyOf(place, Common::Venue));
        if (!machine.isBlank(OBJCODE_))
            addVenue(withMachines_[{company, machine.text(OBJCODE_)}],
                     {.MESTO = place.MESTO, .OBJEKAT = place.OBJEKAT, .ADRESA = place.ADRESA});
        return true;
    });
    // Held by others: no reason to refuse the report.
    Table(folder, APFIR, Access::Reading).forEach([&](const Row& company) {
        companies_.try_emplace(accounts::companyOfItems(company.text(FMBR_)),
                               Place{.JMBR = company.text(FMBR_), .FIRMA = company.text(FNAME_)});
        return true;
    });
    Table(folder, APOBJ, Access::Reading).forEach([&](const Row& venue) {
        if (!venue.isBlank(FPIB_) && !venue.isBlank(FNAME_) && !venue.isBlank(FCITY_)) // old registers lack some
            addVenue(listed_[{companyKey(venue.text(FMBR_)), keptIn(APS, OBJCODE_, venue.text(FPIB_))}],
                     {.MESTO = keptIn(APS, MESTO_, venue.text(FCITY_)),
                      .OBJEKAT = keptIn(APS, OBJEKAT_, venue.text(FNAME_)),
                      .ADRESA = keptIn(APS, ADRESA_, venue.text(FADDR_))});
        return true;
    });
}

const Place* Earnings::onlyVenueOf(const VenueCode& code) const
{
    for (const auto* venues : {&withMachines_, &listed_}) // where machines stand, their names hold
        if (const auto known = venues->find(code); known != venues->end())
            return known->second.size() == 1 ? &known->second.front() : nullptr;
    return nullptr;
}

void Earnings::nameVenue(Place& place, const Row& card) const
{
    const VenueCode code{companyKey(place.JMBR), card.text(OBJCODE_)};
    const auto isItsName = [&](const Place& venue) {
        return standsIn({.JMBR = place.JMBR, .MESTO = venue.MESTO, .OBJEKAT = venue.OBJEKAT}, place, Common::Venue);
    };
    if (const auto listed = listed_.find(code);
        listed != listed_.end() && std::ranges::any_of(listed->second, isItsName))
        return;
    if (const Place* venue = onlyVenueOf(code); venue && !isItsName(*venue)) {
        place.MESTO = venue->MESTO;
        place.OBJEKAT = venue->OBJEKAT;
        place.ADRESA = venue->ADRESA;
    }
}

Place Earnings::placeOf(const MachineCard* card, const QString& company) const
{
    const Row row = card ? cards_->row(*card) : Row();
    Place place = Place::of(row);
    // A company or a venue may have got another name since; the history keeps the old ones, in old data the number too.
    const bool isOwn = card && card->company == company;
    if (!isOwn || !registered_.contains(companyKey(place.JMBR))) {
        const auto known = companies_.find(company);
        if (known != companies_.end() || !isOwn) {
            place.JMBR = known == companies_.end() ? company : known->second.JMBR;
            place.FIRMA = known == companies_.end() ? QString() : known->second.FIRMA;
        }
    }
    nameVenue(place, row);
    return place;
}

bool Earnings::counts(const Row& reading) const
{
    return !isDeadRow(reading) && machine_tables::itemInPeriod(period_, reading);
}

void Earnings::add(const Row& reading)
{
    if (!counts(reading))
        return;
    const MachineCard* card = cards_->of(reading);
    const QString company = companyOf(reading, card);
    std::vector<Stay>& stays = stays_[reading.text(ROBS_)];
    auto stay =
        std::ranges::find_if(stays, [&](const Stay& known) { return known.card == card && known.company == company; });
    if (stay == stays.end()) {
        const Place place = placeOf(card, company);
        stay =
            std::ranges::find_if(stays, [&](const Stay& known) { return standsIn(known.place, place, Common::Venue); });
        if (stay == stays.end())
            stay = stays.insert(stay, Stay{.place = place, .card = card, .company = company, .last = {}, .sums = {}});
    }
    stay->sums.add(reading);
    if (const std::pair last(reading.date(DAT1_), reading.record()); last >= stay->last) {
        stay->last = last;
        stay->card = card;
        stay->company = company;
    }
}

std::vector<Earned> Earnings::earnedBy(const std::set<QString>& machines)
{
    const bool isFull = period_.kind == Period::Kind::Full;
    std::vector<Earned> earned;
    for (const QString& machine : machines) {
        std::vector<Stay>& stays = stays_[machine];
        std::ranges::sort(stays, {}, &Stay::last); // also when a reading was entered anew
        const MachineCard* end = cards_->on(machine, isFull ? QDate() : period_.to);
        Place stands = end ? placeOf(end, end->company) : Place();
        std::pair<QDate, RecordNumber> last;
        for (const Stay& stay : stays)
            if (!isFull && !stay.company.isEmpty() && stay.last >= last) {
                last = stay.last;
                stands = stay.place;
            }
        bool isThere = !cards_->on(machine, {}); // no longer in the register: nobody misses its reading
        for (const Stay& stay : stays) {
            const accounts::AccountTotals totals = stay.sums.totals(period_.kind == Period::Kind::BillingMonth);
            isThere = isThere || standsIn(stay.place, stands, Common::Venue);
            // Before a machine has a company nobody earns anything with it.
            if (!stay.place.JMBR.isEmpty() || totals.E_PROFIT != 0 || totals.N_PROFIT != 0)
                earned.push_back({machine, stay.place, stay.card ? cards_->row(*stay.card) : Row(), totals,
                                  !stay.card || !standsIn(stands, stay.place, Common::Company)});
        }
        if (!isThere)
            earned.push_back({machine, stands, cards_->row(*end), {}, false});
    }
    return earned;
}

// Where a machine had several places, all its readings tell which one was when: these are added last.
void Earnings::read(const std::function<void(const Visit&)>& eachReading)
{
    std::vector<RecordNumber> later;
    eachReading([&](const Row& reading) {
        if (!cards_->see(reading))
            add(reading);
        else if (counts(reading))
            later.push_back(reading.record());
        return true;
    });
    items_.forEach(later, [&](const Row& reading) {
        add(reading);
        return true;
    });
}

std::vector<Earned> Earnings::all()
{
    read([&](const Visit& visit) { items_.forEach(visit); });
    std::set<QString> machines;
    for (const auto& [machine, stays] : stays_)
        machines.insert(machine);
    machines_.forEach([&](const Row& machine) {
        if (!isDeadRow(machine))
            machines.insert(machine.text(ROBS_));
        return true;
    });
    return earnedBy(machines);
}

std::vector<Earned> Earnings::at(const Place& place, Common common)
{
    const QString company = companyKey(place.JMBR);
    std::set<QString> codes, machines; // codes of its venues: these may have had other names
    for (const auto* byCode : {&withMachines_, &listed_})
        for (const auto& [code, venues] : *byCode)
            if (code.first == company && std::ranges::any_of(venues, [&](const Place& venue) {
                    return standsIn({.JMBR = place.JMBR, .MESTO = venue.MESTO, .OBJEKAT = venue.OBJEKAT}, place,
                                    common);
                }))
                codes.insert(code.second);
    const auto mayStandThere = [&](const Row& card) {
        const Place its = Place::of(card);
        return (companyKey(its.JMBR) == company || !companies_.contains(accounts::companyOfItems(its.JMBR)))
               && (codes.contains(card.text(OBJCODE_))
                   || standsIn({.JMBR = place.JMBR, .MESTO = its.MESTO, .OBJEKAT = its.OBJEKAT}, place, common));
    };
    for (const Table* cards : {&machines_, &history_})
        cards->forEach([&](const Row& card) {
            if (!isDeadRow(card) && mayStandThere(card))
                machines.insert(card.text(ROBS_));
            return true;
        });

    constexpr size_t WorthReadingAll = 3; // a third of the machines; else the index is quicker
    if (machines.size() * WorthReadingAll >= size_t(machines_.count())) {
        const QSet<QString> wanted(machines.begin(), machines.end());
        read([&](const Visit& visit) {
            items_.forEach([&](const Row& reading) { return !wanted.contains(reading.text(ROBS_)) || visit(reading); });
        });
    } else {
        const tables::Order byReading = items_.orderBy(byCodeAndReading);
        std::vector<RecordNumber> readings;
        for (const QString& machine : machines) {
            const std::vector<RecordNumber> account = byReading.range({machine}).records();
            readings.insert(readings.end(), account.begin(), account.end());
            files::stillWorking();
        }
        std::ranges::sort(readings); // what was entered together is read together
        read([&](const Visit& visit) { items_.forEach(readings, visit); });
    }
    std::vector<Earned> earned = earnedBy(machines);
    std::erase_if(earned, [&](const Earned& each) { return !standsIn(each.place, place, common); });
    return earned;
}

std::vector<Place> Earnings::companies(const std::vector<Earned>& earned) const
{
    std::map<QString, Place> companies;
    for (const auto& [number, company] : registered_)
        if (!company.hasMachines)
            companies.emplace(number, company.place);
    for (const Earned& each : earned) {
        const QString number = companyKey(each.place.JMBR);
        const auto known = registered_.find(number);
        companies.try_emplace(number, known == registered_.end()
                                          ? Place{.JMBR = each.place.JMBR, .FIRMA = each.place.FIRMA}
                                          : known->second.place);
    }
    std::vector<Place> places;
    for (const auto& [number, company] : companies) {
        places.push_back(company);
        if (number.isEmpty() && company.FIRMA.trimmed().isEmpty())
            places.back().FIRMA = u"No company - Bez firme"_s;
    }
    return places;
}

// The first reading that brought something there.
Row Earnings::readingAt(const MachineCard& card, const QString& machine) const
{
    const bool isFull = period_.kind == Period::Kind::Full;
    constexpr int MonthsFromBill = 6; // a reading is at most so far from its billing month
    const QDate from = isFull ? QDate() : period_.from.addMonths(-MonthsFromBill);
    const QDate to = period_.to.addMonths(MonthsFromBill);
    const std::vector<RecordNumber> readings = items_.orderBy(byCodeAndReading).range({machine}).records();
    const auto dateOf = [&](RecordNumber reading) { return items_.row(reading).date(DAT1_); };
    for (auto next = std::ranges::lower_bound(readings, from, {}, dateOf); next != readings.end(); ++next) {
        const Row reading = items_.row(*next);
        if (!isFull && reading.date(DAT1_) > to)
            break;
        if (machine_tables::itemInPeriod(period_, reading) && reading.hundredths(ZARA1_) != 0
            && cards_->of(reading) == &card)
            return reading;
    }
    return {};
}

std::vector<Row> Earnings::formerPlaces() const
{
    std::vector<Row> former;
    std::set<QString> known = venues_;
    history_.forEach([&](const Row& card) {
        const QString machine = card.text(ROBS_);
        Place its = Place::of(card);
        nameVenue(its, card);
        if (isDeadRow(card) || known.contains(keyOf(its, Common::Venue)))
            return true;
        const MachineCard* stay = cards_->on(machine, card.date(DATOTP_));
        const Row reading = stay ? readingAt(*stay, machine) : Row();
        if (!reading.exists())
            return true;
        const Place place = placeOf(stay, companyOf(reading, stay));
        if (!known.insert(keyOf(place, Common::Venue)).second)
            return true;
        Row& named = former.emplace_back(card);
        named.set(JMBR_, place.JMBR);
        named.set(FIRMA_, place.FIRMA);
        named.set(MESTO_, place.MESTO);
        named.set(OBJEKAT_, place.OBJEKAT);
        named.set(ADRESA_, place.ADRESA);
        return true;
    });
    return former;
}

} // namespace period_reports
