#include "shared/accounts/places/machine_cards.h"

#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"

#include <algorithm>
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

const MachineCards::Stays& MachineCards::staysOf(const QString& machine) const
{
    if (last_ && lastMachine_ == machine)
        return *last_;
    const auto [place, isNew] = stays_.try_emplace(machine);
    Stays& stays = place->second;
    if (isNew) {
        history_.forEach(historyByCode_.range({machine}), [&](const Row& card) {
            stays.push_back({Records::History, card.record(), companyOfItems(card.text(JMBR_)), card.date(DATOTP_)});
            return true;
        });
        std::ranges::sort(stays, {}, [](const MachineCard& card) { return std::pair(card.last, card.record); });
        std::vector<tables::RecordNumber> present = machinesByCode_.range({machine}).records();
        std::ranges::sort(present); // old data have a code twice
        for (const tables::RecordNumber record : present)
            stays.push_back({Records::Live, record, companyOfItems(machines_.row(record).text(JMBR_))});
    }
    lastMachine_ = machine;
    last_ = &stays;
    return stays;
}

// On the day of a transfer the machine may have been read at both places: what stands behind the last reading that went
// there is of the next one. Nothing = none of that day went there.
std::optional<bool> MachineCards::isBehindLastOf(QDate transfer, const Row& reading) const
{
    const QDate day = reading.date(DAT1_);
    tables::RecordNumber last = 0; // of that day
    bool isLast = true;
    items_.forEach(itemsByReading_.range({reading.text(ROBS_)}), [&](const Row& other) {
        if (other.date(DAT3_) == transfer) {
            isLast = other.date(DAT1_) <= day;
            if (other.date(DAT1_) == day)
                last = std::max(last, other.record());
        }
        return isLast;
    });
    if (!isLast)
        return false;
    return last == 0 ? std::nullopt : std::optional(last < reading.record());
}

const MachineCard* MachineCards::of(const Row& reading) const
{
    const Stays& stays = staysOf(reading.text(ROBS_));
    const QString company = reading.text(VEZA_).trimmed();
    const QDate marked = reading.date(DAT3_), day = reading.date(DAT1_);
    const auto isOfCompany = [&](const MachineCard& card) { return company.isEmpty() || card.company == company; };

    const MachineCard* found = nullptr;
    if (marked.isValid()) {
        // In old data the history does not follow a company that got another number.
        for (const MachineCard& card : stays)
            if (card.last == marked && (!found || (isOfCompany(card) && !isOfCompany(*found))))
                found = &card;
        if (found)
            return found;
    }
    QDate came, before; // the machine, to the place of the card and to the one before
    bool wasThere = true;
    for (const MachineCard& card : stays) {
        const bool isPresent = card.records == Records::Live;
        if (came.isValid() && came >= day) {
            // A second transfer on one day has got the next free one: it was over when the first one was.
            const bool isSameMove = before.isValid() && before.addDays(1) == came;
            wasThere = isBehindLastOf(came, reading).value_or(wasThere && isSameMove);
        }
        // Old data lack the card of a marked reading; one without a date is nowhere but in the register.
        if (isOfCompany(card) && (isPresent || !marked.isValid()) && (!found || wasThere || !day.isValid()))
            found = &card;
        if (isPresent && found == &card)
            break;
        before = std::exchange(came, card.last);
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
    const Stays& stays = staysOf(machine);
    const auto card = std::ranges::find_if(stays, [&](const MachineCard& each) {
        return each.records == Records::Live || (day.isValid() && each.last >= day);
    });
    return card == stays.end() ? nullptr : &*card;
}

} // namespace accounts
