// The path of a firm's data for one business year, ...\FIRME\FIRMA-01\2024, and what it is made of.
#pragma once

#include "platform/text/literals.h"

#include <QString>

#include <functional>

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

// A part by its old name: "GODINA", "FIRMA", "DIRFIRME", "DIRFIRMI", "DIRBAZE", "DIR", "DRAJV"; any other name gives
// the whole address. In capitals: for showing and comparing, never for making files.
QString FI_SERVER_PARSIRAJ(const QString& part, const QString& address);
inline QString FI_GODINA(const QString& address)
{
    return FI_SERVER_PARSIRAJ(u"GODINA"_s, address);
}
inline QString FI_FIRMA(const QString& address)
{
    return FI_SERVER_PARSIRAJ(u"FIRMA"_s, address);
}

struct Repointed {
    QString address;
    QString location;    // the text of the status bar, lines parted by ";"
    QString formerDrive; // not empty: the program folder has moved, and the address followed
};

// Where the program folder is, and where it was at the last start; empty = unknown.
struct ProgramPlace {
    QString now;
    QString before;
};

// The address follows a program folder that was carried to another drive or place, if it lay in there. Any other stays,
// also when it cannot be reached: what the program folder holds under that name is then old or empty.
Repointed repoint(const QString& address, const ProgramPlace& program,
                  const std::function<bool(const QString& folder)>& exists);

} // namespace session
