// The service book of one machine: the dated lines in which every work of a service technician is recorded.
#pragma once

#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "shared/database/layouts.h"
#include "shared/session/session.h"

#include <functional>

namespace service {

struct MachineBook {
    QString machine; // code
    QString name;    // for the title of the dossier
    QString company; // its number, written into new lines
    database::Records records = database::Records::Live;
    QDate historyDate = {}; // in the history: the lines that went there on this day
    bool protect = false;   // nothing can be changed

    static MachineBook of(const tables::Row& machine, database::Records records, bool protect);
    bool isHistory() const { return records == database::Records::History; }
};

// Where the lines lie and how they are shown: what differs between the office and the package programs.
struct BookMode {
    QString folder;
    tables::TableLayout table; // with the fields of APX; made when it is missing; needs no index
    QString title;             // of the window, and its heading
    QString headingFont = u"14.Verdana Bold"_s;
    // Exclusive: held as long as the window is open. Shared: only for the moment in which a line is deleted.
    tables::Access access = tables::Access::Exclusive;
    bool tellsBusy = true;             // else a table that is held elsewhere opens no window and no box
    bool firstLineAfterDelete = false; // else the next one, or the last
    // The PRINT button, greyed out without it; it gets the lines of the machine, the oldest first.
    std::function<void(const tables::Table&, const tables::Order&)> print = {};
};

// Modal. False = the table could not be opened.
bool showBook(const BookMode& mode, const MachineBook& book);

// The book of the office, in the tables of the firm.
bool XX_SERVISNA_KARTICA(const session::Session& session, const MachineBook& book);

} // namespace service
