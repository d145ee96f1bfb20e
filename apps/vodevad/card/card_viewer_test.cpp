#include "apps/vodevad/card/machine_for_tests.h"
#include "apps/vodevad/card/register_card.h"
#include "platform/text/literals.h"

using card::REGISTER_CARD1;

namespace {

// A machine that worked in the company 0007 until it left for the present one, where it has moved once.
struct MovedMachine : OneMachine {
    MovedMachine()
        : former(addFor(machineCode, APSI, {{ROBN_, u"KING OF SPADES"}, {JMBR_, u"0007"}, {DATOTP_, u"31.12.2013"}})),
          moved(addFor(machineCode, APSI, {{JMBR_, u"1234567890123456"}, {DATOTP_, u"02.03.2014"}})),
          now(addFor(machineCode, APT, // items keep 13 characters of a number
                     {{VEZA_, u"1234567890123"}, {DAT1_, u"01.03.2014"}, {DAT3_, u"02.03.2014"}})),
          then(addFor(machineCode, APT, {{VEZA_, u"0007"}, {DAT1_, u"01.03.2013"}, {DAT3_, u"31.12.2013"}}))
    {
    }

    Row former, moved;
    Row now, then; // items of the account
};

} // namespace

TEST(CardViewer, ShowsThePresentCardOfAnItemOfThePresentCompany)
{
    const MovedMachine firm;
    ScriptedBoxes boxes;
    boxes.expect(u"belongs to the period in which the unit working in the company: 1234567890123"_s);
    WindowSteps steps{{.window = u"UNIT REGISTER CARD :: 00123 1234567890123456   .  .    "_s,
                       .picture = u"viewer"_s,
                       .keys = u"K17{Enter}"_s},
                      {.look = [&](QWidget&) { EXPECT_FALSE(Table(firm.path(), APS).lock(1)); }, .click = u"DEVICES"_s},
                      {.picture = u"viewer-devices"_s, .keys = u"M1{Enter}{F1}{Esc}"_s},
                      {.click = u"COUNTERS"_s},
                      {.picture = u"viewer-counters"_s, .keys = u"{Tab}max 50{Enter}{Esc}"_s},
                      {.keys = u"{Esc}"_s}};
    EXPECT_TRUE(REGISTER_CARD1(firm.session, firm.now, firm.machine));
    EXPECT_EQ(firm.row(APS).text(SIFRA1_), u"K17");
    EXPECT_EQ(firm.row(APS).text(SIFRA11_), u"M1");
    EXPECT_EQ(firm.row(APS).text(ROBN_), u"KING OF SPADES");
    EXPECT_EQ(firm.row(APC).text(MAXBET_), u"max 50");
}

TEST(CardViewer, ShowsTheHistoryCardOfAnItemOfAnEarlierCompany)
{
    const MovedMachine firm;
    firm.addFor(machineCode, APC, {{MAXBET_, u"now"}});
    firm.addFor(machineCode, APCI, {{MAXBET_, u"then"}, {DAT3_, u"31.12.2013"}});
    ScriptedBoxes boxes;
    boxes.expect(u"Unit is not in the company starting from the date: 31.12.2013"_s);
    WindowSteps steps{
        {.window = u"UNIT REGISTER CARD :: HISTORY 00123 0007 31.12.2013"_s, .keys = u"{F1}"_s, .click = u"COUNTERS"_s},
        {.keys = u"{Tab}changed{Enter}{Esc}"_s},
        {.keys = u"{Esc}"_s}};
    EXPECT_TRUE(REGISTER_CARD1(firm.session, firm.then, firm.machine));
    EXPECT_EQ(firm.row(APCI).text(MAXBET_), u"changed");
    EXPECT_EQ(firm.row(APC).text(MAXBET_), u"now");
}

TEST(CardViewer, FindsTheFormerCardOfACompanyThatGotAnotherNumber)
{
    const MovedMachine firm;
    const Row item = firm.addFor(machineCode, APT, {{VEZA_, u"0099"}, {DAT3_, u"31.12.2013"}});
    const ScriptedBoxes boxes;
    const WindowSteps steps{{.window = u":: HISTORY 00123 0007 31.12.2013"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(REGISTER_CARD1(firm.session, item, firm.machine));
}

TEST(CardViewer, AnAccountOfTheHistoryOnlyShowsItsCard)
{
    const MovedMachine firm;
    ScriptedBoxes boxes;
    WindowSteps steps{{.window = u":: HISTORY 00123 0007"_s,
                       .look = [&](QWidget&) { EXPECT_TRUE(Table(firm.path(), APSI).lock(1)) << "nobody is kept out"; },
                       .keys = u"K17{Enter}{Esc}"_s}};
    EXPECT_TRUE(REGISTER_CARD1(firm.session, firm.then, firm.former, Records::History));
    EXPECT_EQ(firm.row(APSI).text(SIFRA1_), u"");
}

TEST(CardViewer, TellsWhyThereIsNoCard)
{
    const MovedMachine firm;
    ScriptedBoxes boxes;
    {
        const Table alone(firm.path(), APSI, tables::Access::Exclusive);
        boxes.expect(u"HISTORY-REGISTAR-ŠIFARNIK"_s);
        EXPECT_FALSE(REGISTER_CARD1(firm.session, firm.then, firm.machine));
    }
    Table station(firm.path(), APS);
    const tables::RowLock lock = station.lock(1);
    boxes.expect(u"Stop in network"_s);
    EXPECT_FALSE(REGISTER_CARD1(firm.session, firm.now, firm.machine));

    const Row lost = firm.addFor(machineCode, APT, {{VEZA_, u"0007"}, {DAT3_, u"30.06.2012"}});
    boxes.expect(u"00123 0007 30.06.2012"_s);
    EXPECT_FALSE(REGISTER_CARD1(firm.session, lost, firm.machine));
    EXPECT_EQ(boxes.last().title, u"History-Nema registar kartice::");
}

TEST(CardViewer, AnAccountWithoutReadingsShowsTheMachinesOwnCard)
{
    const MovedMachine firm;
    ScriptedBoxes boxes;
    boxes.expect(u"The register card holds the registration data"_s);
    boxes.expect(u"The register card holds the registration data"_s);
    WindowSteps steps{{.window = u":: 00123 1234567890123456"_s, .keys = u"{F1}{Esc}"_s},
                      {.window = u":: HISTORY 00123 0007"_s, .keys = u"{F1}{Esc}"_s}};
    EXPECT_TRUE(REGISTER_CARD1(firm.session, {}, firm.machine));
    EXPECT_TRUE(REGISTER_CARD1(firm.session, {}, firm.former, Records::History));
}
