// DBF\SERVER.DBF of the program folder: its one row names the firm and year that the next start opens.
#pragma once

#include "platform/tables/result.h"
#include "shared/session/session.h"

namespace session {

struct StoredSession {
    tables::Result result; // Missing: no table, or no row in it
    QString address;       // where the data are now
    DataFolder data;
    QString formerProgram = {}; // where the program folder was at the last start
};
StoredSession readSessionRow();

// Makes the table and its row when they are missing, else changes the row. One that is held elsewhere is waited for,
// at most 2 seconds. Also notes where the program folder is now.
tables::Result storeSessionRow(const DataFolder& data);

// The same for callers that want a refusal shown in a box.
bool CREATE_SERVER_UPIS(const DataFolder& data);
bool FI_SERVER_UPIS(const DataFolder& data); // the table must be there

// False after a box that names the file and the reason: missing, held, or else `otherReason`.
bool sessionRowOkOrReport(const tables::Result& result, const QString& otherReason);

} // namespace session
