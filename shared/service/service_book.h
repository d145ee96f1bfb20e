// The service book of one machine: the dated lines in which every work of a service technician is recorded.
#pragma once

#include "platform/tables/row.h"
#include "shared/database/layouts.h"
#include "shared/session/session.h"

namespace service {

struct MachineBook {
    QString machine; // code
    QString name;
    QString company; // its number, written into new lines
    database::Records records = database::Records::Live;
    QDate historyDate = {}; // in the history: the lines that went there on this day
    bool protect = false;   // nothing can be changed

    static MachineBook of(const tables::Row& machine, database::Records records, bool protect);
    bool isHistory() const { return records == database::Records::History; }
};

// Modal. False = the table is held elsewhere, and the user was told.
bool XX_SERVISNA_KARTICA(const session::Session& session, const MachineBook& book);

} // namespace service
