#include "apps/vodevad/card/register_card.h"

#include "apps/vodevad/account_window/machine_account.h"
#include "apps/vodevad/card/card_pages.h"
#include "apps/vodevad/card/machine_for_tests.h"
#include "platform/programs/starter.h"
#include "platform/text/literals.h"

using card::RK;

TEST(RegisterCard, EveryFieldStandsInTheTableOfItsPage)
{
    const TableLayout* layouts[] = {&APS, &APC, &APR};
    for (const card::CardPage* page :
         {&card::identity, &card::RK_COMPONENTS, &card::RK_MONITORS, &card::RK_DEVICES, &card::RK_EXTRAS,
          &card::RK_COUNTERS, &card::RK_STOCK, &card::REGISTER_CARD11, &card::REGISTER_CARD12, &card::REGISTER_CARD13})
        for (const card::CardField& field : page->fields) {
            EXPECT_TRUE(tables::Structure::of(*layouts[int(page->source)])->find(field.field)) << field.field.name;
            // The caption carries the number under which the card and its prints know the field.
            const QStringView name = machines::cardItem(field.field).name;
            const QStringView number = name.first(name.indexOf(u' ') + 1);
            for (const QStringView caption : {field.english, field.serbian})
                EXPECT_TRUE(caption.isEmpty() || caption.startsWith(number)) << qPrintable(caption.toString());
        }
}

TEST(RegisterCard, EachFieldIsStoredWhenItIsLeft)
{
    const OneMachine firm;
    ScriptedBoxes boxes;
    const auto in = [&](const TableLayout& layout, Field field, QStringView value) {
        return [&, field, value](QWidget&) { EXPECT_EQ(firm.row(layout).text(field), value); };
    };
    WindowSteps steps{
        {.window = u"REGISTER CARD UNIT | Unit, Apparatus (CHANGE ALLOWED)"_s,
         .picture = u"card"_s,
         .keys = u"QUEEN{Enter}"_s},
        {.look = in(APS, ROBN_, u"QUEEN"), .click = u"COMPONENTS"_s},
        {.window = u"C O M P O N E N T S"_s, .picture = u"card-components"_s, .keys = u"K17{Enter}"_s},
        {.look = in(APS, SIFRA1_, u"K17"), .keys = u"{Esc}"_s},
        {.window = u"Unit, Apparatus"_s, .click = u"MONITORS"_s},
        {.window = u"M O N I T O R S"_s, .picture = u"card-monitors"_s, .keys = u"M1"_s, .click = u"Exit"_s},
        {.window = u"Unit, Apparatus"_s, .look = in(APS, SIFRA11_, u"M1"), .click = u"DEVICES"_s},
        {.window = u"D E V I C E S"_s, .picture = u"card-devices"_s, .keys = u"{Esc}"_s},
        {.window = u"Unit, Apparatus"_s, .keys = u"{Alt+4}"_s},
        {.window = u"E X T R A S"_s, .picture = u"card-seals"_s, .keys = u"5{Enter}max 50 EUR{Enter}"_s},
        {.look = in(APC, MAXBET_, u"max 50 EUR"), .keys = u"{Esc}"_s},
        {.window = u"Unit, Apparatus"_s, .click = u"STOCK"_s},
        {.window = u"S T O C K S"_s, .picture = u"card-stock"_s, .keys = u"01{Enter}"_s},
        {.look = in(APR, MAGS_, u"01"), .keys = u"{Esc}"_s},
        {.window = u"Unit, Apparatus"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(RK(firm.session, firm.machine));
    EXPECT_EQ(firm.row(APC).whole(DENOMIN_), 5);
}

TEST(RegisterCard, ANewRatioReachesTheAccount)
{
    const OneMachine firm;
    ScriptedBoxes boxes;
    boxes.expect(u"Initial counters"_s);
    boxes.expect(u"POČETNO STANJE BROJAČA"_s);
    EXPECT_EQ(account_window::counterRatio(Table(firm.path(), APC), firm.machine), 1);
    WindowSteps steps{{.click = u"COUNTERS"_s},
                      {.window = u"C O U N T E R S"_s, .keys = u"1234,5{Enter}"_s},
                      {.picture = u"card-counters"_s, .click = u"Relationship between"_s},
                      {.window = u"BROJAČ | Counter"_s, .keys = u"{F1}0{Enter}{Esc}"_s}, // 1 : 0 is none
                      {.window = u"C O U N T E R S"_s,
                       .look = [&](QWidget&) { EXPECT_EQ(firm.row(APC).whole(ODNOS_), 1); },
                       .click = u"Relationship between"_s},
                      {.window = u"BROJAČ | Counter"_s, .keys = u"40{Enter}"_s},
                      {.picture = u"card-ratio"_s, .keys = u"{Esc}"_s},
                      {.window = u"C O U N T E R S"_s, .keys = u"{Esc}"_s},
                      {.window = u"Unit, Apparatus"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(RK(firm.session, firm.machine));
    EXPECT_EQ(firm.row(APC).hundredths(ULAZ1_), 1234'50);
    EXPECT_EQ(account_window::counterRatio(Table(firm.path(), APC), firm.machine), 40);
}

TEST(RegisterCard, LeadsToTheServiceBookAndTheDossierOfTheMachine)
{
    const OneMachine firm;
    const ScriptedBoxes boxes;
    const programs::StartRecorder programs;
    WindowSteps steps{{.window = u"Unit, Apparatus"_s, .keys = u"QUEEN{F2}"_s},
                      {.window = u"SERVICE CARD UNIT 00123 (CHANGE ALLOWED)"_s, .keys = u"{F3}{Esc}"_s},
                      {.window = u"Unit, Apparatus"_s, .click = u"DOSSIER"_s},
                      {.window = u"Unit, Apparatus"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(RK(firm.session, firm.machine));
    ASSERT_EQ(programs.starts.size(), 2u);
    for (const programs::Start& dossier : programs.starts)
        EXPECT_TRUE(dossier.arguments.contains(u"00123-QUEEN"_s));
}

TEST(RegisterCard, AProhibitedCardOnlyShows)
{
    OneMachine firm;
    firm.speakSerbian();
    firm.machine =
        firm.addFor(machineCode, APSI, {{ROBN_, u"KING OF SPADES"}, {DATOTP_, u"31.12.2013"}, {ZNAK_, u"D"}});
    ScriptedBoxes boxes;
    WindowSteps steps{
        {.window = u"[ZABRANJEN UPIS]"_s,
         .picture = u"card-history"_s,
         .keys = u"QUEEN{Enter}{Shift+F12}"_s,
         .click = u"SEALS"_s},
        {.window = u"E X T R A S | [ZABRANJEN UPIS]"_s, .picture = u"card-seals-serbian"_s, .keys = u"5{Enter}{Esc}"_s},
        {.click = u"COUNTERS"_s},
        {.window = u"C O U N T E R S | [ZABRANJEN UPIS]"_s,
         .picture = u"card-counters-serbian"_s,
         .click = u"Relationship between"_s},
        {.window = u"C O U N T E R S"_s, .keys = u"{Esc}"_s},
        {.keys = u"{Esc}"_s}};
    EXPECT_TRUE(RK(firm.session, firm.machine, Records::History, true));
    const Row card = firm.row(APSI);
    EXPECT_EQ(card.text(ROBN_), u"KING OF SPADES");
    EXPECT_EQ(card.text(ZNAK_), u"") << "a duplicate is one until its card has been open";
    EXPECT_TRUE(firm.rows(APCI).empty());
}

TEST(RegisterCard, LookingAtCountersAndSealsMakesNoCard)
{
    const OneMachine firm;
    const ScriptedBoxes boxes;
    WindowSteps steps{{.window = u"Unit, Apparatus"_s, .click = u"COUNTERS"_s},
                      {.window = u"C O U N T E R S"_s, .keys = u"{Enter}{Enter}{Esc}"_s},
                      {.window = u"Unit, Apparatus"_s, .click = u"SEALS"_s},
                      {.window = u"E X T R A S"_s, .keys = u"{Enter}{Esc}"_s},
                      {.window = u"Unit, Apparatus"_s, .click = u"STOCK"_s},
                      {.window = u"S T O C K S"_s, .keys = u"{Esc}"_s},
                      {.window = u"Unit, Apparatus"_s,
                       .look = [&](QWidget&) { EXPECT_TRUE(firm.rows(APC).empty() && firm.rows(APR).empty()); },
                       .click = u"SEALS"_s},
                      {.window = u"E X T R A S"_s, .keys = u"5{Enter}7{Enter}{Esc}"_s},
                      {.window = u"Unit, Apparatus"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(RK(firm.session, firm.machine));
    ASSERT_EQ(firm.rows(APC, machineCode).size(), 1u);
    EXPECT_EQ(firm.row(APC).whole(DENOMIN_), 5);
    EXPECT_EQ(firm.row(APC).text(MAXBET_), u"7");
    EXPECT_EQ(firm.row(APC).whole(ODNOS_), 1);
}

TEST(RegisterCard, ASecondStationIsToldAndChangesNothing)
{
    const OneMachine firm;
    firm.addFor(machineCode, APC, {{MAXBET_, u"50"}});
    ScriptedBoxes boxes;
    {
        Table station(firm.path(), APS);
        Row row = station.row(1);
        row.set(ZNAK_, u"D");
        EXPECT_TRUE(station.store(row));
        const tables::RowLock lock = station.lock(1);
        boxes.expect(u"Stop in network"_s);
        EXPECT_FALSE(RK(firm.session, firm.machine));
        EXPECT_EQ(firm.row(APS).text(ZNAK_), u"D");
    }
    Table cards(firm.path(), APC);
    tables::RowLock lock = cards.lock(1);
    boxes.expect(u"Stop in network"_s);
    boxes.expect(u"Stop in network - APC Register Card Counters"_s);
    WindowSteps steps{{.window = u"Unit, Apparatus"_s,
                       .look = [&](QWidget&) { EXPECT_FALSE(Table(firm.path(), APS).lock(1)) << "held"; },
                       .click = u"SEALS"_s},
                      {.look =
                           [&](QWidget&) {
                               EXPECT_TRUE(cards.close());
                               cards = Table(firm.path(), APC, tables::Access::Exclusive);
                           },
                       .click = u"COUNTERS"_s},
                      {.window = u"Unit, Apparatus"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(RK(firm.session, firm.machine));
    EXPECT_TRUE(Table(firm.path(), APS).lock(1)) << "no lock is left behind";
}
