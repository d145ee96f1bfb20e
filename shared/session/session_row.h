// DBF\SERVER.DBF of the program folder: its one row names the firm and year that the next start opens.
#pragma once

#include "platform/tables/result.h"
#include "shared/session/session.h"

namespace session {

class DatabaseAddress;

struct StoredSession {
    tables::Result result; // Missing: no table, or no row in it
    QString address;       // where the data are now
    DataFolder data;
    QString formerProgram = {}; // the program folder when the row was written; empty = the data lie elsewhere
    bool isCurrent = false;     // the row holds the address as it would be written now
};
StoredSession readSessionRow();

// What follows the program folder in the address, "FIRME/FIRMA-01/2024"; empty = the data lie elsewhere. Where they
// really lie decides, whatever links lead there.
QString partInProgramFolder(const DatabaseAddress& address);

// The paths under which this program folder has been started, the latest last.
QStringList programPlaces();
void notePlace(); // the present one; only when the row is current, since one of another program refers to those before

// Makes the table and its row when they are missing, else changes the row. One that is held elsewhere is waited for,
// at most 2 seconds.
tables::Result storeSessionRow(const DataFolder& data);

// The same for callers that want a refusal shown in a box.
bool CREATE_SERVER_UPIS(const DataFolder& data);
bool FI_SERVER_UPIS(const DataFolder& data); // the table must be there

// False after a box that names the file and the reason: missing, held, or else `otherReason`.
bool sessionRowOkOrReport(const tables::Result& result, const QString& otherReason);

} // namespace session
