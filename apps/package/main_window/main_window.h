// The one window of the package program, from which all its work is started.
#pragma once

#include "apps/package/edition/edition.h"
#include "shared/session/session.h"

namespace package {

// Returns when it is closed. The session follows a change of the business year.
void MAIN_MENI(const Edition& edition, session::Session& session);

} // namespace package
