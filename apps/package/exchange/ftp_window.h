// The window with the settings of the FTP server, and who may open it.
#pragma once

#include "apps/package/edition/edition.h"
#include "platform/users/access.h"

namespace package {

// Only for user 3 with status 4; when he has left, for every administrator.
void FTP_SERVER(const Edition& edition, const QString& dataFolder);

// Who is logged in here. Where nobody had to, whom another program has left in USER.TMP.
users::User KORISNIK_KORISNIKIME_KORISNIKSTATUS();

} // namespace package
