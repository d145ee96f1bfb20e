// A business year that has a successor is over: the next year began as a copy of it, and what changes here afterwards
// is missing there.
#pragma once

#include "shared/session/session.h"

namespace session {

// The firm's latest year after this one that holds machines or readings; empty = none.
QString laterYear(const QString& dataFolder);

QString firmAndYear(const QString& dataFolder); // "FIRM 01 Solvar, YEAR 2026"

// From now on each change of rows in such a year asks first, once for each window; no screen has to think of it.
void askInFinishedYears();

// Asks before a package is made or taken in, whose readings belong in the later year alone. False = cancelled.
bool isYearForPackages(const QString& dataFolder, QStringView title);

// At the start of a program, with the way to the later year.
void offerLaterYear(Session& session);

} // namespace session
