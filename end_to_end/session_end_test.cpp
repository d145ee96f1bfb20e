// The user logs out, or switches the computer off, while something is being typed.
#include "end_to_end/installed_firm.h"

#ifdef Q_OS_LINUX

using namespace database;

namespace {

class SessionEnd : public testing::Test {
protected:
    void SetUp() override
    {
        firm.addMachine(u"00123", u"KING OF SPADES");
        for (const int day : {1, 8})
            firm.addReading(u"00123", {2024, 3, day}, {{MESEC_, 3}, {ULAZ1_, 90000}, {IZLA1_, 80000}});
        installAround(firm, u"2024"_s, desktop);
        vodevad = &desktop.start(firm / u"VODEVAD"_s);
        ASSERT_TRUE(desktop.press(u"S O L V A R"_s, u"alt+u Return"_s));
        ASSERT_TRUE(desktop.press(u"UNIT Registry | 1"_s, u"Tab"_s));
    }

    void endSession(const std::vector<QProcess*>& programs)
    {
        if (qEnvironmentVariableIsEmpty("WINDOWS_BUILD")) {
            for (QProcess* program : programs) {
                desktop.run(u"pkill"_s, {u"--parent"_s, QString::number(program->processId())});
                program->terminate();
            }
        } else {
            desktop.setVariable(u"WINEPREFIX"_s, desktop.home() / u".wine"_s);
            EXPECT_TRUE(endsWell(desktop.start(u"/usr/lib/wine/wine64"_s, {u"wineboot"_s, u"--end-session"_s})));
        }
        for (QProcess* program : programs)
            EXPECT_TRUE(endsWell(*program));
    }

    Firm firm;
    Desktop desktop;
    QProcess* vodevad = nullptr;
};

TEST_F(SessionEnd, EveryProgramStoresWhatIsBeingTyped)
{
    ASSERT_TRUE(desktop.press(u"Account Card"_s, u"End Return"_s));
    ASSERT_TRUE(desktop.fill(u"ITEM on the Account"_s, {{}, {}, {}, {}, u"95000"_s, u"700"_s}));
    QProcess& editor = desktop.start(firm / u"NOTEEDIT"_s, {u"NOTE.TXT"_s, {}, {}, {}, u"Second"_s});
    ASSERT_TRUE(desktop.fill(u"Second"_s, {u"plomba"_s}));
    desktop.savePicture(u"session-end"_s);

    endSession({vodevad, &editor});
    const tables::Row reading = firm.row(APT, 2);
    EXPECT_EQ(reading.whole(ULAZ1_), 95000);
    EXPECT_EQ(reading.whole(IZLA1_), 700);
    EXPECT_TRUE(firm.read(u"NOTE.TXT"_s).contains("plomba"));
}

TEST_F(SessionEnd, AProgramThatWaitsForAnotherEndsWithIt)
{
    ASSERT_TRUE(desktop.press(u"Account Card"_s, u"alt+d"_s));
    ASSERT_TRUE(desktop.fill(u"00123-"_s, {u"plomba"_s}));

    endSession({vodevad});
    EXPECT_TRUE(firm.read(u"FIRME/DOCUMENTS/00123/00123_NOTE.DOC"_s).contains("plomba"));
}

} // namespace
#endif
