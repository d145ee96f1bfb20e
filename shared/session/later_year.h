// After New year nobody should go on in the old one by mistake: what is entered there is missing in the new year, and
// the next reading charges it again.
#pragma once

#include "shared/session/session.h"

namespace session {

// The firm's latest year after this one that holds machines or readings; empty = none.
QString laterYear(const QString& dataFolder);

QString firmAndYear(const QString& dataFolder); // "FIRM 01 Solvar, YEAR 2026"

// Asks before something is entered when there is such a year. False = cancelled.
bool isYearToWorkIn(const QString& dataFolder, QStringView title);

// The same at the start of a program, with the way to that year.
void offerLaterYear(Session& session);

} // namespace session
