// Which card of its machine a reading belongs to, and so which company, city and venue pay it. The transfer to the
// history keeps the card of each stay and marks its readings with its day; the register has the card of the present
// stay. Bills, reports and the card viewer all ask here.
#pragma once

#include "platform/tables/table.h"
#include "shared/database/layouts.h"

#include <QDate>
#include <QString>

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
    MachineCards(const tables::Table& machines, const tables::Table& history);

    // A marked reading belongs to the card that went to the history on that day, any other one to the stay of its
    // company that had not ended by its date, or else to the last one there. Without a company each stay will do. When
    // the history was deleted, what is marked belongs to the present card, if that is of its company.
    // nullptr = no card is known, such as when the machine changed hands without a transfer.
    const MachineCard* of(const tables::Row& reading) const;
    const MachineCard* present(const QString& machine) const; // nullptr = it is not in the register

    tables::Row row(const MachineCard& card) const;

private:
    using Stays = std::vector<MachineCard>; // by time, the present one last
    const Stays& staysOf(const QString& machine) const;

    const tables::Table &machines_, &history_;
    tables::Order machinesByCode_, historyByCode_;
    mutable std::unordered_map<QString, Stays> stays_; // of the machines that were asked for
};

} // namespace accounts
