#include "shared/accounts/places/machine_cards.h"

#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"

#include <algorithm>
#include <utility>

namespace accounts {

using namespace database;
using tables::Row;
using tables::Table;

MachineCards::MachineCards(const Table& machines, const Table& history)
    : machines_(machines), history_(history), machinesByCode_(machines.orderBy(byCode)),
      historyByCode_(history.orderBy(byCode))
{
}

Row MachineCards::row(const MachineCard& card) const
{
    return (card.records == Records::Live ? machines_ : history_).row(card.record);
}

const MachineCards::Stays& MachineCards::staysOf(const QString& machine) const
{
    const auto [place, isNew] = stays_.try_emplace(machine);
    Stays& stays = place->second;
    if (isNew) {
        history_.forEach(historyByCode_.range({machine}), [&](const Row& card) {
            stays.push_back({Records::History, card.record(), companyOfItems(card.text(JMBR_)), card.date(DATOTP_)});
            return true;
        });
        std::ranges::sort(stays, {}, [](const MachineCard& card) { return std::pair(card.last, card.record); });
        machines_.forEach(machinesByCode_.range({machine}), [&](const Row& card) {
            stays.push_back({Records::Live, card.record(), companyOfItems(card.text(JMBR_))});
            return true;
        });
    }
    return stays;
}

const MachineCard* MachineCards::of(const Row& reading) const
{
    const Stays& stays = staysOf(reading.text(ROBS_));
    const QDate marked = reading.date(DAT3_);
    if (const auto card = std::ranges::find(stays, marked, &MachineCard::last); marked.isValid() && card != stays.end())
        return &*card;

    const QString company = companyOfItems(reading.text(VEZA_));
    const QDate day = reading.date(DAT1_);
    const MachineCard* found = nullptr;
    for (const MachineCard& card : stays) {
        const bool isPresent = card.records == Records::Live;
        if ((company.isEmpty() || card.company == company) && (isPresent || !marked.isValid())) {
            found = &card;
            if (isPresent || (day.isValid() && day < card.last)) // old data have a code twice
                break;
        }
    }
    return found;
}

const MachineCard* MachineCards::present(const QString& machine) const
{
    const Stays& stays = staysOf(machine);
    const auto card = std::ranges::find(stays, Records::Live, &MachineCard::records);
    return card == stays.end() ? nullptr : &*card;
}

} // namespace accounts
