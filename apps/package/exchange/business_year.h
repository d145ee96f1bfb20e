// The firm and business year that the office works in: a package means other machines, or other money, in another one.
#pragma once

#include <QString>

namespace package {

QString firmAndYear(const QString& dataFolder); // "FIRM 01 Solvar, YEAR 2026"

// Asks when the firm has a later year already, in which what is done here would be missing. False = cancelled.
bool isYearToWorkIn(const QString& dataFolder, QStringView title);

} // namespace package
