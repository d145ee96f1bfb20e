// The road that every program of the suite takes from its start to its data, and the end of it.
#pragma once

#include "shared/session/session.h"

#include <QStringList>

#include <functional>
#include <optional>

namespace session {

// Lets the user say where the data are; nothing = cancelled. `missing` is where they should be; empty = nobody knows.
using ChooseLocation = std::function<std::optional<DataFolder>(const DataFolder& missing)>;

// All steps below in their order. Nothing = a box has shown why, and the program ends.
std::optional<Session> MAIN(const QStringList& arguments, const ChooseLocation& choose,
                            Program program = Program::Main);

// Makes the work folders, and in a folder that was never used the file of users without anybody in it; a new one prints
// protocols with lines to sign. False after a box: files are missing, or the folder cannot be written.
bool APPSYS(Session& session);

// Checks that the table engine serves the drivers of the mode; false after a box.
bool DBESYS(Mode mode,
            const QStringList& served = {"FOXDBE", "CDXDBE", "FOXCDX", "DBFDBE", "NTXDBE", "DBFNTX", "ADSDBE"});

// Where the program folder has come to another place with its data, it says so once. Returns the location text; none
// without a session row.
QString INIT3_USBSTART(Program program);

// Opens the database of the session row and makes its missing tables. A database that is not there is asked for, after
// the login: Session::user is then set. A package program only learns where the database lies, or will lie.
std::optional<DataFolder> __BAZA(const ChooseLocation& choose, Program program);

} // namespace session
