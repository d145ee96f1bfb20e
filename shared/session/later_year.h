// A business year that has a successor is over: the next year began as a copy of it, and what changes here afterwards
// is missing there.
#pragma once

#include "shared/session/session.h"

namespace session {

// The firm's latest year after this one that holds machines or readings; empty = none.
QString laterYear(const QString& dataFolder);

// Before anything is changed there: in such a year the user is asked, until he goes on, once in a run of the program.
bool mayChange(const QString& dataFolder);

// At the start of a program, with the way to the later year.
void offerLaterYear(Session& session);

} // namespace session
