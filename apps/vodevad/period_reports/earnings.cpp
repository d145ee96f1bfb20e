#include "apps/vodevad/period_reports/earnings.h"

#include "platform/files/long_work.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"
#include "shared/machine_tables/period_sums.h"

#include <algorithm>

namespace period_reports {

using namespace database;
using accounts::companyOfItems;
using accounts::MachineCard;
using tables::Access;
using tables::RecordNumber;
using tables::Row;
using tables::Table;

struct Earnings::Stay {
    Place place;
    Row card = {};
    bool isPresent = false;
    accounts::ItemSums sums = {};
    // Whose readings were added last: the next one is mostly of the same.
    const MachineCard* last = nullptr;
    QString company = {};
};

namespace {

QString keyOf(const Place& place, Common common)
{
    switch (common) {
    case Common::Nothing: break;
    case Common::Company: return companyKey(place.JMBR);
    case Common::City: return venueKey(place.JMBR, place.MESTO, {});
    case Common::Venue: return venueKey(place.JMBR, place.MESTO, place.OBJEKAT);
    }
    return {};
}

bool standsIn(const Place& machine, const Place& place, Common common)
{
    return keyOf(machine, common) == keyOf(place, common);
}

} // namespace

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
    cards_.emplace(machines_, history_);
    machines_.forEach([&](const Row& machine) {
        const Place place = Place::of(machine);
        companies_.try_emplace(companyKey(place.JMBR), Place{.JMBR = place.JMBR, .FIRMA = place.FIRMA});
        return true;
    });
    return true;
}

Place Earnings::placeOf(const MachineCard* card, const QString& company) const
{
    if (card && card->company == company)
        return Place::of(cards_->row(*card));
    // The machine changed hands without a transfer: the reading stands on the company's papers alone.
    const auto known =
        std::ranges::find(companies_, company, [](const auto& each) { return companyOfItems(each.second.JMBR); });
    return known == companies_.end() ? Place{.JMBR = company} : known->second;
}

Earnings::Stay& Earnings::stayAt(const Place& place, const Row& card, std::vector<Stay>& stays)
{
    const auto known =
        std::ranges::find_if(stays, [&](const Stay& stay) { return standsIn(stay.place, place, Common::Venue); });
    return known == stays.end() ? stays.emplace_back(Stay{.place = place, .card = card}) : *known;
}

void Earnings::add(const Row& reading, Stays& stays) const
{
    if (isDeadRow(reading) || !machine_tables::itemInPeriod(period_, reading))
        return;
    const MachineCard* card = cards_->of(reading);
    const QString company = card && reading.isBlank(VEZA_) ? card->company : companyOfItems(reading.text(VEZA_));
    std::vector<Stay>& its = stays[reading.text(ROBS_)];
    const auto known =
        std::ranges::find_if(its, [&](const Stay& stay) { return stay.last == card && stay.company == company; });
    Stay& stay = known == its.end() ? stayAt(placeOf(card, company), card ? cards_->row(*card) : Row(), its) : *known;
    stay.last = card;
    stay.company = company;
    stay.sums.add(reading);
}

void Earnings::readAccounts(Stays& stays) const
{
    const tables::Order byReading = items_.orderBy(byCodeAndReading);
    std::vector<RecordNumber> readings;
    for (const auto& [machine, its] : stays) {
        const std::vector<RecordNumber> account = byReading.range({machine}).records();
        readings.insert(readings.end(), account.begin(), account.end());
        files::stillWorking();
    }
    std::ranges::sort(readings); // what was entered together is read together
    items_.forEach(readings, [&](const Row& reading) {
        add(reading, stays);
        return true;
    });
}

std::vector<Earned> Earnings::at(const Place& place, Common common) const
{
    Stays stays;
    const auto stands = [&](const Row& card) { return !isDeadRow(card) && standsIn(Place::of(card), place, common); };
    machines_.forEach([&](const Row& machine) {
        if (stands(machine))
            stayAt(Place::of(machine), machine, stays[machine.text(ROBS_)]).isPresent = true;
        return true;
    });
    history_.forEach([&](const Row& card) {
        if (stands(card))
            stays.try_emplace(card.text(ROBS_));
        return true;
    });

    constexpr size_t WorthReadingAll = 15; // a fifteenth of the machines; else the index is quicker, also on a share
    const bool isKnown =
        common == Common::City || common == Common::Venue; // a company also has readings without a card
    if (isKnown && stays.size() * WorthReadingAll < size_t(machines_.count()))
        readAccounts(stays);
    else
        items_.forEach([&](const Row& reading) {
            add(reading, stays);
            return true;
        });

    std::vector<Earned> earned;
    for (const auto& [machine, its] : stays)
        for (const Stay& stay : its)
            if (standsIn(stay.place, place, common) && (!isKnown || stands(stay.card))) {
                const bool isThere = std::ranges::any_of(its, [&](const Stay& other) {
                    return other.isPresent && standsIn(other.place, stay.place, Common::Company);
                });
                earned.push_back({machine, stay.place, stay.card,
                                  stay.sums.totals(period_.kind == Period::Kind::BillingMonth), !isThere});
            }
    return earned;
}

} // namespace period_reports
