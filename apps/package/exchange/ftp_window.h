// The window with the settings of the FTP server, and who may open it.
#pragma once

#include "apps/package/edition/edition.h"
#include "platform/users/access.h"

namespace package {

void FTP_SERVER(const Edition& edition, const QString& dataFolder); // only for user 3 with status 4

// Who is logged in here. Where nobody had to, whom another program has left in USER.TMP.
users::User KORISNIK_KORISNIKIME_KORISNIKSTATUS();

} // namespace package
