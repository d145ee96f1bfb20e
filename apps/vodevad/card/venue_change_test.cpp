#include "apps/vodevad/card/venue_change.h"

#include "apps/vodevad/card/machine_for_tests.h"
#include "apps/vodevad/card/register_card.h"
#include "platform/text/literals.h"

namespace {

// The machine of the firm, the venue that it may move to, and what its row holds afterwards.
struct Move : OneMachine {
    Move()
    {
        add(APFIR, {{FMBR_, u"0008"}, {FNAME_, u"Niš Igre"}});
        add(APOBJ, {{FMBR_, u"0008"},
                    {FPIB_, u"1234567890XYZ"},
                    {FNAME_, u"Kafe na ćošku preko puta stare pošte"},
                    {FCITY_, u"Niš"},
                    {FADDR_, u"Obrenovićeva 1"}});
    }

    Row run()
    {
        Table machines(path(), APS);
        windows::RowEditor row(machines, 1);
        card::CODE___OBJECTS(path(), row);
        return Firm::row(APS);
    }
};

} // namespace

TEST(VenueChange, TakesVenueAndCompanyCutToTheWidthOfTheCard)
{
    Move move;
    ScriptedBoxes boxes;
    boxes.expect(u"( 1234567890123456 )  Čačak Igre d.o.o.\n( 626 )  Kafe Žabac - Čačak\n"_s);
    boxes.expectCode(3, true);
    WindowSteps steps{{.window = u"Unit, Apparatus"_s, .keys = u"{Shift+F12}"_s},
                      {.window = u"CodeBook"_s, .keys = u"{Enter}"_s},
                      {.window = u"Unit, Apparatus"_s, .picture = u"card-moved"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(card::RK(move.session, move.machine));
    const Row row = move.row(APS);
    EXPECT_EQ(row.text(OBJCODE_), u"1234567890");
    EXPECT_EQ(row.text(OBJEKAT_), u"Kafe na ćošku preko puta stare");
    EXPECT_EQ(row.text(MESTO_), u"Niš");
    EXPECT_EQ(row.text(ADRESA_), u"Obrenovićeva 1");
    EXPECT_EQ(row.text(JMBR_), u"0008");
    EXPECT_EQ(row.text(FIRMA_), u"Niš Igre");
    EXPECT_EQ(row.text(ROBN_), u"KING OF SPADES");
}

TEST(VenueChange, RefusedOrCancelledChangesNothing)
{
    Move move;
    ScriptedBoxes boxes;
    for (const int answer : {2, 0}) {
        boxes.expect(u"STOP :: Changing Company"_s, answer);
        EXPECT_EQ(move.run().bytes(), move.machine.bytes());
    }
    boxes.expect(u"STOP :: Changing Company"_s);
    boxes.expectCode(3, false);
    EXPECT_EQ(move.run().bytes(), move.machine.bytes());

    boxes.expect(u"STOP :: Changing Company"_s);
    boxes.expectCode(3, true);
    WindowSteps steps{{.window = u"CodeBook"_s, .keys = u"{Esc}"_s}};
    EXPECT_EQ(move.run().bytes(), move.machine.bytes());
}

TEST(VenueChange, AMachineWithoutACompanyMovesWithoutWarning)
{
    Move move;
    Table machines(move.path(), APS);
    move.machine.set(JMBR_, u"");
    EXPECT_TRUE(machines.store(move.machine));
    ScriptedBoxes boxes;
    WindowSteps steps{{.window = u"CodeBook"_s, .keys = u"{Enter}"_s}};
    EXPECT_EQ(move.run().text(JMBR_), u"0008");
}
