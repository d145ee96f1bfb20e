// The firms and business years in a folder of firms (...\FIRME), and its list FIRME.DBF.
#pragma once

#include "platform/tables/result.h"
#include "shared/session/session.h"

#include <QStringList>

#include <vector>

namespace session {

struct Firm {
    QString number;         // as its folder has it: "01"
    QString name;           // from the list; empty = not listed
    QStringList years;      // the latest last
    QStringList emptyYears; // of them, those without a machine register
};
std::vector<Firm> firmsIn(const QString& firmsFolder); // by number
Firm firmOf(const QString& dataFolder);                // without years when the folder is in no firm's
QStringList yearsIn(const QString& firmFolder);        // the latest last

// A year without machines and readings, such as a first start makes: it gives way to one that has them.
bool isUnusedYear(const QString& dataFolder);

// The same firm in another year, with the name that the list gives it now.
DataFolder inYear(const DataFolder& data, const QString& year);

// What is entered into the list of firms. It is everybody's: a workplace may know the firm by an old name, or by none.
enum class Listed {
    Year, // its present year; a firm that is not listed is left alone
    Firm, // the same, and a missing firm gets its row, a missing list is made
    Name  // its new name, too
};
tables::Result listFirm(const DataFolder& data, Listed how);

// Makes a firm with the next free number and an empty database for the year.
struct Created {
    tables::Result result;
    DataFolder data = {};
};
Created newFirm(const QString& firmsFolder, const QString& name, int year);

// The next business year begins as a copy of the last one: the next reading needs the counters of the one before.
// The tables must not be in use meanwhile (Held, with the title of the table). A year that is there is not touched, but
// an unused one is set aside as YEAR.OLD.
Created newYear(const DataFolder& from, int year);

} // namespace session
