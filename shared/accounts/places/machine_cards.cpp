#include "shared/accounts/places/machine_cards.h"

#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace accounts {

using namespace database;
using tables::Row;
using tables::Table;

MachineCards::MachineCards(const Table& machines, const Table& history, const Table& items)
    : machines_(machines), history_(history), items_(items), machinesByCode_(machines.orderBy(byCode)),
      historyByCode_(history.orderBy(byCode)), itemsByReading_(items.orderBy(byCodeAndReading))
{
}

Row MachineCards::row(const MachineCard& card) const
{
    return (card.records == Records::Live ? machines_ : history_).row(card.record);
}

MachineCards::Stays& MachineCards::staysOf(const QString& machine) const
{
    if (last_ && lastMachine_ == machine)
        return *last_;
    const auto [place, isNew] = stays_.try_emplace(machine);
    std::vector<MachineCard>& cards = place->second.cards;
    if (isNew) {
        history_.forEach(historyByCode_.range({machine}), [&](const Row& card) {
            cards.push_back({Records::History, card.record(), companyOfItems(card.text(JMBR_)), card.date(DATOTP_)});
            return true;
        });
        std::ranges::sort(cards, {}, [](const MachineCard& card) { return std::pair(card.last, card.record); });
        std::vector<tables::RecordNumber> present = machinesByCode_.range({machine}).records();
        std::ranges::sort(present); // old data have a code twice
        for (const tables::RecordNumber record : present)
            cards.push_back({Records::Live, record, companyOfItems(machines_.row(record).text(JMBR_))});
    }
    lastMachine_ = machine;
    last_ = &place->second;
    return *last_;
}

namespace {

void mark(std::map<QDate, AccountPlace>& last, const Row& reading)
{
    if (const QDate marked = reading.date(DAT3_); marked.isValid())
        last[marked] = std::max(last[marked], placeOf(reading));
}

} // namespace

void MachineCards::readAll()
{
    items_.forEach([&](const Row& reading) {
        see(reading);
        return true;
    });
}

bool MachineCards::see(const Row& reading)
{
    const QString machine = reading.text(ROBS_);
    const bool hasMoved = staysOf(machine).cards.size() > 1;
    if (hasMoved)
        mark(lastOfAll_[machine], reading);
    return hasMoved;
}

void MachineCards::findEnds(const QString& machine, Stays& stays) const
{
    LastMarked last;
    if (const auto known = lastOfAll_.find(machine); known != lastOfAll_.end())
        last = known->second;
    else
        items_.forEach(itemsByReading_.range({machine}), [&](const Row& reading) {
            mark(last, reading);
            return true;
        });
    // Where the last reading of the stay is gone, what stands on its day was entered for it. But the day behind that of
    // the stay before may only have been the next free one.
    constexpr auto lastOfDay = std::numeric_limits<tables::RecordNumber>::max();
    AccountPlace end;
    QDate before;
    for (const MachineCard& card : stays.cards) {
        const AccountPlace marked = last[card.last];
        const bool isGone = marked.first != card.last && before.addDays(1) != card.last;
        end = std::max(end, isGone ? AccountPlace(card.last, lastOfDay) : marked);
        stays.ends.push_back(end);
        before = card.last;
    }
}

const MachineCard* MachineCards::of(const Row& reading) const
{
    Stays& stays = staysOf(reading.text(ROBS_));
    const std::vector<MachineCard>& cards = stays.cards;
    const QString company = companyOfItems(reading.text(VEZA_));
    const auto isOfCompany = [&](const MachineCard& card) { return company.isEmpty() || card.company == company; };

    const QDate marked = reading.date(DAT3_);
    const MachineCard* found = nullptr;
    if (marked.isValid()) {
        // In old data the history does not follow a company that got another number.
        for (const MachineCard& card : cards)
            if (card.last == marked && (!found || (isOfCompany(card) && !isOfCompany(*found))))
                found = &card;
        if (found)
            return found;
    }
    if (cards.size() > 1 && stays.ends.empty())
        findEnds(reading.text(ROBS_), stays);
    for (size_t place = 0; place < cards.size(); ++place) {
        const bool isPresent = cards[place].records == Records::Live;
        // Old data lack the card of a marked reading; one without a date is nowhere but in the register.
        const bool wasThere = !found || !reading.date(DAT1_).isValid() || stays.ends[place - 1] < placeOf(reading);
        if (isOfCompany(cards[place]) && (isPresent || !marked.isValid()) && wasThere)
            found = &cards[place];
        if (isPresent && found == &cards[place])
            break;
    }
    return found;
}

const MachineCard* MachineCards::ofShown(const Row& item) const
{
    const Row stored = item.isBlank(DAT3_) ? items_.row(tables::RecordNumber(item.whole(MERVO_))) : Row();
    return of(stored.exists() && stored.text(ROBS_) == item.text(ROBS_) ? stored : item);
}

const MachineCard* MachineCards::on(const QString& machine, QDate day) const
{
    const std::vector<MachineCard>& cards = staysOf(machine).cards;
    const auto card = std::ranges::find_if(cards, [&](const MachineCard& each) {
        return each.records == Records::Live || (day.isValid() && each.last >= day);
    });
    return card == cards.end() ? nullptr : &*card;
}

} // namespace accounts
