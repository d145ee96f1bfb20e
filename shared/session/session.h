// What screens are handed in place of global variables: where the data lie, who works, how the program was started.
#pragma once

#include "platform/text/literals.h"
#include "platform/users/access.h"

#include <QString>

namespace session {

// One firm in one business year. It never changes: a change of firm or year makes a new one, and every open table and
// screen keeps the one that it began with.
struct DataFolder {
    QString folder = {}; // holds the tables; as the system names it, without a separator at its end
    QString firm = {};   // the number in the name of the firm's folder, "01"
    QString year = {};   // "2024"
    QString firmName = {};
    QString venue = {}; // the one that the work modules work for
};

enum class Mode {
    Local, // "LOC"
    Server // "ADS": the same tables through the server's address
};

enum class Program {
    Main,
    Package // makes no tables, and works without a database
};

struct StartParameters { // handed on when the program restarts itself
    QString PAR_IZMENA = u"T"_s;
    QString PAR_TIP = u"  "_s;
};

struct Session {
    DataFolder data = {};
    Mode mode = Mode::Local;
    Program program = Program::Main;
    users::User user = {}; // number 0 while no users are set up
    StartParameters start = {};
    QString location = {}; // where program and data lie, as the status bar shows it; lines parted by ";"
};

} // namespace session
