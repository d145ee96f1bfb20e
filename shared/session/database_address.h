// The path of a firm's data for one business year, ...\FIRME\FIRMA-01\2024, and what it is made of.
#pragma once

#include <QString>
#include <QStringList>

namespace session {

class DatabaseAddress {
public:
    explicit DatabaseAddress(const QString& text);
    static DatabaseAddress under(const QString& programFolder, const QString& firm, const QString& year);

    // All parts keep the spelling of the address and have no separator at their end.
    const QString& text() const { return text_; }
    QString year() const;        // the last component
    QString firmFolder() const;  // ...\FIRME\FIRMA-01
    QString firm() const;        // "01"
    QString firmsFolder() const; // ...\FIRME
    QString baseFolder() const;

    bool isNetwork() const; // \\computer\...
    DatabaseAddress withYear(const QString& year) const;

private:
    QString text_;
};

// Where the program folder is, and where it was started before, the latest last.
struct ProgramPlace {
    QString now;
    QStringList before;
};

// How the session row holds an address: as the full path, in which "/./" ends the program folder. What lies in there
// goes wherever the folder goes, copied or moved; any other address stays.
QString markedAddress(const DatabaseAddress& address, const QString& programFolder);

struct FoundAddress {
    DatabaseAddress address;
    QString formerProgram; // the program folder when the row was written; empty = the data lie elsewhere
};
FoundAddress findAddress(const QString& marked, const ProgramPlace& program);

// What follows the folder in the address, "FIRME/FIRMA-01/2024"; empty = the address lies elsewhere.
QString partBelow(const QString& folder, const DatabaseAddress& address);

// The text of the status bar, lines parted by ";".
QString locationText(const DatabaseAddress& address, const QString& programFolder, bool isCarried = false);

// The letter of the drive; where there are none, the whole path.
QString driveOf(const QString& path);

} // namespace session
