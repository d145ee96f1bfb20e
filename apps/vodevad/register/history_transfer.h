// A machine goes into history: its cards, and the readings and service lines that were not there yet, are copied and
// stamped with the date of its last reading, or the next one that no earlier stay has; a reading that was entered late
// gets that of its own stay. What the next company has behind the last reading of the machine's own waits for the next
// transfer. The machine stays in the register.
#pragma once

#include "platform/tables/result.h"
#include "platform/tables/row.h"

#include <QDate>
#include <QString>

#include <vector>

namespace register_list {

struct TransferAnswer {
    enum Kind {
        Ready, // can go, with this date
        Done,
        NoReadings,
        NoDate,   // the last reading has none
        Repeated, // the history holds it at this place with this date
        Refused   // by a table: see `refusal`
    };
    Kind kind = Ready;
    QDate date = {};
    tables::Result refusal = {};
    std::vector<tables::Row> readings = {}; // of its account, in their order, up to the last one of this stay
};

TransferAnswer lookAtTransfer(const QString& folder, const QString& code);

// All of it or nothing. Ready = the machine has got a later reading meanwhile: ask again.
TransferAnswer transferMachine(const QString& folder, const tables::Row& machine, QDate date);

} // namespace register_list
