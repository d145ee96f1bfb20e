// Lays the suite into the folder of a firm, as an office has it in use: without users, and with that firm and year
// chosen.
#pragma once

#include "platform/users/access.h"
#include "shared/session/session_row.h"
#include "testing/desktop.h"
#include "testing/firm.h"

inline void installAround(const Firm& firm, const QString& year, Desktop& desktop)
{
    EXPECT_TRUE(installSuite(firm.path()));
    EXPECT_TRUE(QDir().mkpath(firm / u"DBF"_s) && users::Store().createWithoutUsers()
                && session::storeSessionRow({.folder = firm.path(), .firm = u"01"_s, .year = year}));
    desktop.setVariable(u"SOLVAR_C"_s, desktop.home().path());
}
