#include "apps/vodevad/card/venue_change.h"

#include "apps/vodevad/card/firm_for_tests.h"

namespace {

const card::Venue caffe{.code = u"1234567890XYZ"_s, .name = QString(100, u'N'), .city = u"Niš"_s, .address = u"Obrenovićeva 1"_s,
                        .companyNumber = u"0008"_s, .companyName = u"Niš Igre"_s};

// What the machine's row holds after the change, when the boxes answer as expected.
struct Move : Firm {
    Row run(const std::optional<card::Venue>& picked)
    {
        Table machines(path(), APS);
        windows::RowEditor row(machines, 1);
        card::CODE___OBJECTS(row, [&](const QString& code) {
            askedFrom = code;
            return picked;
        });
        return stored();
    }

    std::optional<QString> askedFrom; // the code that the list opened with
};

} // namespace

TEST(VenueChange, TakesVenueAndCompanyCutToTheWidthOfTheCard)
{
    Move move;
    ScriptedBoxes boxes;
    boxes.expect(u"( 1234567890123456 )  Čačak Igre d.o.o.\n( 626 )  Kafe Žabac - Čačak\n"_s);
    boxes.expectCode(3, true);
    const Row row = move.run(caffe);
    EXPECT_EQ(move.askedFrom, u"626");
    EXPECT_EQ(row.text(OBJCODE_), u"1234567890");
    EXPECT_EQ(row.text(OBJEKAT_), QString(30, u'N'));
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
    boxes.expect(u"STOP :: Changing Company"_s, 2);
    EXPECT_EQ(move.run(caffe).bytes(), move.machine.bytes());
    boxes.expect(u"STOP :: Changing Company"_s, 0);
    EXPECT_EQ(move.run(caffe).bytes(), move.machine.bytes());
    boxes.expect(u"STOP :: Changing Company"_s);
    boxes.expectCode(3, false);
    EXPECT_EQ(move.run(caffe).bytes(), move.machine.bytes());
    EXPECT_FALSE(move.askedFrom);
    boxes.expect(u"STOP :: Changing Company"_s);
    boxes.expectCode(3, true);
    EXPECT_EQ(move.run({}).bytes(), move.machine.bytes());
}

TEST(VenueChange, AMachineWithoutACompanyMovesWithoutWarning)
{
    Move move;
    Table machines(move.path(), APS);
    move.machine.set(JMBR_, u"");
    EXPECT_TRUE(machines.store(move.machine));
    ScriptedBoxes boxes;
    EXPECT_EQ(move.run(caffe).text(JMBR_), u"0008");
}
