// The path of a firm's data for one business year, ...\FIRME\FIRMA-01\2024, and what it is made of.
#pragma once

#include <QString>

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

// Where the data of a stored address are now, when the program folder was in `before` and is in `now`: what lies in it
// goes wherever it goes, copied or moved. An address without a root lies in it too.
DatabaseAddress addressNow(const QString& stored, const QString& before, const QString& now);

// What follows the folder in the address, "FIRME/FIRMA-01/2024"; empty = the address lies elsewhere.
QString partBelow(const QString& folder, const DatabaseAddress& address);

// The text of the status bar, lines parted by ";".
QString locationText(const DatabaseAddress& address, const QString& programFolder, bool isCarried = false);

// The letter of the drive; where there are none, the whole path.
QString driveOf(const QString& path);

} // namespace session
