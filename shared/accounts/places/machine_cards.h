// Which card of its machine a reading belongs to, and so which company, city and venue pay it: the card of the place
// where the machine stood when it was read. The transfer to the history keeps the card of each stay and marks its
// readings; the register has the card of the present stay. Bills, reports, the tree and the card viewer all ask here.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/database/layouts.h"

#include <QDate>
#include <QString>

#include <map>
#include <unordered_map>
#include <vector>

namespace accounts {

struct MachineCard {
    database::Records records; // whether it lies in the history or in the register
    tables::RecordNumber record;
    QString company; // companyOfItems()
    QDate last = {}; // the day on which it went to the history; none = the machine stands there now
};

class MachineCards {
public:
    // The tables outlive this. One that is not open has no rows.
    MachineCards(const tables::Table& machines, const tables::Table& history, const tables::Table& items);

    // Before somebody asks for the readings of most machines. Who walks through all of them anyway shows them one by
    // one; true: of() knows the card of this one only when it has seen all.
    void readAll();
    bool see(const tables::Row& reading);

    // A marked reading belongs to the card that went to the history on that day. Any other one, such as one that was
    // entered late, belongs to the place of its company to which the machine had come last. Without a company any place
    // will do. nullptr = no card is known: the machine changed hands without a transfer.
    const MachineCard* of(const tables::Row& reading) const;   // a row of the account table, live or history
    const MachineCard* ofShown(const tables::Row& item) const; // a row of AccountWorkCopy::items()

    // The card that the machine had at the end of that day; without a day the present one. nullptr = it has none.
    const MachineCard* on(const QString& machine, QDate day) const;

    tables::Row row(const MachineCard& card) const;

private:
    struct Stays {
        std::vector<MachineCard> cards;      // by time, the present one last
        std::vector<AccountPlace> ends = {}; // behind which the next stay has begun; the readings tell it
    };
    Stays& staysOf(const QString& machine) const;
    void findEnds(const QString& machine, Stays& stays) const;

    const tables::Table &machines_, &history_, &items_;
    tables::Order machinesByCode_, historyByCode_, itemsByReading_;
    mutable QString lastMachine_;
    mutable Stays* last_ = nullptr;
    using LastMarked = std::map<QDate, AccountPlace>; // by the day with which the transfer has marked those of a stay
    std::unordered_map<QString, LastMarked> lastOfAll_;
    mutable std::unordered_map<QString, Stays> stays_; // of the machines that were asked for
};

} // namespace accounts
