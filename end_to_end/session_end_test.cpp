// The user logs out, or switches the computer off, while a counter is being typed.
#include "platform/users/access.h"
#include "shared/session/session_row.h"
#include "testing/desktop.h"
#include "testing/firm.h"

#ifdef Q_OS_LINUX

using namespace database;

namespace {

// Windows tells its programs by messages, which only a program for Windows can send.
void endSession(Desktop& desktop, QProcess& program, const Firm& firm, const QString& title)
{
    const QString windowsBuild = qEnvironmentVariable("WINDOWS_BUILD");
    if (windowsBuild.isEmpty())
        return program.terminate();
    ASSERT_TRUE(QFile::copy(windowsBuild + u"/testing/session_end.exe"_s, firm / u"session_end.exe"_s));
    EXPECT_TRUE(endsWell(desktop.start(firm / u"session_end"_s, {title})));
}

TEST(SessionEnd, WhatIsBeingTypedIsStored)
{
    const QString item = u"ITEM on the Account"_s;
    Firm firm;
    firm.addMachine(u"00123", u"KING OF SPADES");
    for (const int day : {1, 8})
        firm.addReading(u"00123", {2024, 3, day}, {{ULAZ1_, 90000}, {IZLA1_, 80000}});
    ASSERT_TRUE(installSuite(firm.path()));
    ASSERT_TRUE(QDir().mkpath(firm / u"DBF"_s) && users::Store().createWithoutUsers()
                && session::storeSessionRow({.folder = firm.path(), .firm = u"01"_s, .year = u"2024"_s}));
    Desktop desktop;
    desktop.setVariable(u"SOLVAR_C"_s, desktop.home().path());
    QProcess& program = desktop.start(firm / u"VODEVAD"_s);
    ASSERT_TRUE(desktop.press(u"S O L V A R"_s, u"alt+u Return"_s));
    ASSERT_TRUE(desktop.press(u"UNIT Registry | 1"_s, u"Tab"_s));
    ASSERT_TRUE(desktop.press(u"Account Card"_s, u"End Return"_s));
    ASSERT_TRUE(desktop.fill(item, {u"95000"_s, u"700"_s})); // lower than before, of which a message tells
    desktop.savePicture(u"session-end"_s);

    endSession(desktop, program, firm, desktop.focusTitle());
    EXPECT_TRUE(endsWell(program));
    const tables::Row reading = firm.row(APT, 2);
    EXPECT_EQ(reading.whole(ULAZ1_), 95000);
    EXPECT_EQ(reading.whole(IZLA1_), 700);
}

} // namespace
#endif
