#include "platform/boxes/boxes.h"

#include "platform/text/literals.h"
#include "testing/scripted_boxes.h"

#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

using namespace boxes;

namespace {

TEST(Boxes, EachMessageReachesTheUserWithItsOwnDefaults)
{
    struct Case {
        std::function<void()> show;
        QString title, text, button;
        int icon;
        QString font, colour;
    };
    const Case cases[] = {
        {[] { ALERTBOX(); }, u"MERVO Systems"_s, u"Funkcija AlertBox()\nĐŠĆČŽđšćčž\nNEMA GREŠKE SVE JE OK"_s,
         u"  OK  "_s, 0, u""_s, u""_s},
        {[] { ALERTBOX({.text = u"a;;b;"_s, .icon = 13, .libraryPicture = 3333}); }, u"MERVO Systems"_s, u"a\n \nb"_s,
         u"  OK  "_s, 3333, u""_s, u""_s},
        {[] { ALERTBOX({.text = u""_s, .icon = 13, .libraryPicture = 100}); }, u"MERVO Systems"_s, u""_s, u"  OK  "_s,
         13, u""_s, u""_s},
        {[] { C__GRESKA(); }, u"STOP greška:"_s, u"Izvršenje operacije nije moguće"_s, u" Nastavi "_s, 13, u"H"_s,
         u"R"_s},
        {[] { C__PORUKA(u"jedan\r\ndva\r\n"_s, u"OK"_s, {}, u"G1"_s); }, u"OK"_s, u"jedan\ndva"_s, u" Nastavi "_s, 11,
         u"G1"_s, u"B"_s},
        {[] { C__GRESKA(u""_s, {}, {}, {}, {}, u"Dalje"_s); }, u"STOP greška:"_s, u""_s, u"Dalje"_s, 13, u"H"_s,
         u"R"_s},
        {[] { C_GRESKA(); }, u"GREŠKA"_s, u"Operacija nije uspela"_s, u" Nastavi - Continue "_s, 13, u"H"_s, u"R"_s},
        {[] { C_PORUKA(u"jedan\rdva\r\n\r\n"_s, u"OK"_s); }, u"OK"_s, u"jedan\ndva"_s, u" Nastavi - Continue "_s, 11,
         u"H"_s, u"B"_s},
        {[] { C__PROCITAJ(u"jedan;dva"_s, u"Pomoć"_s, 3333, u"H"_s, u"R"_s); }, u"Pomoć"_s, u"jedan\ndva"_s,
         u" Nastavi - Continue "_s, 3333, u"H"_s, u"R"_s},
        {[] { confirmation(u"REGISTAR"_s, u"Zauzet u mreži::"_s, true); }, u"Zauzet u mreži::"_s, u"REGISTAR"_s,
         u"  OK  "_s, 13, u"H"_s, u""_s},
    };
    for (const Case& c : cases) {
        ScriptedBoxes boxes;
        boxes.expect({});
        c.show();
        const ScriptedBoxes::Shown& shown = boxes.last();
        SCOPED_TRACE(c.title.toStdString() + ": " + c.text.toStdString());
        EXPECT_EQ(shown.title, c.title);
        EXPECT_EQ(shown.text, c.text);
        EXPECT_EQ(shown.buttons, QStringList{c.button});
        EXPECT_EQ(shown.icon.value_or(0), c.icon);
        EXPECT_EQ(shown.font, c.font);
        EXPECT_EQ(shown.colour, c.colour);
    }
}

TEST(Boxes, AQuestionGoesOnOnlyWithYes)
{
    ScriptedBoxes boxes;
    for (const int button : {1, 2, 0}) {
        boxes.expect(u"Obrisati?"_s, button);
        EXPECT_EQ(C__NEDA(u"Obrisati?"_s, u"Pitanje"_s), button == 1);
        boxes.expect(u"00012"_s, button);
        EXPECT_EQ(F_ND(u"Obrisati?"_s, u"00012"_s, u"X"_s, u"Pitanje"_s), button == 1);
        EXPECT_EQ(boxes.last().text, u"Obrisati?\n00012"_s);
    }
    boxes.expect(u"SERVICE CARD"_s, 2);
    EXPECT_EQ(STAMPA_1(u"SERVICE CARD 00012"_s, u"View or Print document - Pregled ili štampa"_s), PrintOrView::View);
}

TEST(Boxes, SixthCaptionIsIgnored)
{
    ScriptedBoxes boxes;
    boxes.expect({}, 5);
    EXPECT_EQ(ALERTBOX({.buttons = QStringList{u"1"_s, u"2"_s, u"3"_s, u"4"_s, u"5"_s, u"6"_s}}), 5);
    EXPECT_EQ(boxes.last().buttons.size(), 5);
}

TEST(Boxes, PromptsGiveWhatWasTypedAndNothingWhenCancelled)
{
    ScriptedBoxes boxes;
    boxes.expectPrompt(u"Company ID"_s, {u"0007   "_s});
    EXPECT_EQ(EZADAJ(QString(20, u' '), u"New Company"_s, u"Company ID"_s), u"0007"_s);
    EXPECT_EQ(boxes.last().fields.at(0).width, 20);
    boxes.cancelPrompt(u"CODE:"_s);
    EXPECT_EQ(EUPIS0(u"12   "_s, u"CODE:"_s), QString());
    boxes.expectPrompt(u"New code:"_s, {u"00042"_s});
    EXPECT_EQ(EUPIS(0, 5, u"New code:"_s, u"Nova šifra"_s), 42);
    boxes.cancelPrompt(u"Nova šifra"_s);
    EXPECT_EQ(EUPIS(7, 5, u"New code:"_s, u"Nova šifra"_s), 0);
}

TEST(ScriptedBoxes, FailsTheTestWhenBoxesAndScriptDiffer)
{
    EXPECT_NONFATAL_FAILURE(
        {
            ScriptedBoxes boxes;
            EXPECT_FALSE(F_ND(u"Obrisati?"_s));
        },
        "Not expected: box");
    EXPECT_NONFATAL_FAILURE(
        {
            ScriptedBoxes boxes;
            boxes.expect(u"Obrisati?"_s);
        },
        "Never came: box");
    EXPECT_NONFATAL_FAILURE({ C_GRESKA(u"bez skripte"_s); }, "bez skripte");
}

} // namespace
