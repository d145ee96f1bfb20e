// Counters are typed at every pace, on a real X server: there the order of keys, windows and focus is the system's own.
#include "end_to_end/installed_firm.h"
#include "shared/database/layouts.h"

#ifdef Q_OS_LINUX

#include <QThread>

#include <csignal>

using namespace database;

namespace {

const QString item = u"ITEM on the Account"_s, commission = u"PROFIT FOR PERIOD"_s, stop = u"Stop"_s;

class Typing : public testing::Test {
protected:
    // The second reading is the one to enter; its first counter stands far below the one before.
    Typing()
    {
        firm.addMachine(u"00123", u"KING OF SPADES");
        const GivenValues counters = {{MESEC_, 3}, {ULAZ1_, 90000}, {IZLA1_, 80000}, {ULAZ3_, 70000}, {IZLA3_, 60000}};
        firm.addReading(u"00123", {2024, 3, 1}, counters);
        firm.addReading(u"00123", {2024, 3, 8}, counters);
        installAround(firm, u"2024"_s, desktop);
        program_ = &desktop.start(firm / u"VODEVAD"_s);
        must(desktop.press(u"S O L V A R"_s, u"alt+u Return"_s));
        must(desktop.press(u"UNIT Registry | 1"_s, u"Tab"_s));
        openItem();
    }

    void openItem()
    {
        must(desktop.press(u"Account Card"_s, u"End Return"_s));
        must(desktop.press(item, u"Return Return Return Return"_s)); // from the date to the counters
    }

    void closeItem() { must(desktop.answer(item, u"Escape"_s)); }

    // All counters of the reading, in the order of the form, as the account table has them when everything is closed.
    QStringList stored()
    {
        must(desktop.answer(u"Account Card"_s, u"Escape"_s));
        QStringList values;
        const tables::Row row = firm.row(APT, 2);
        for (const Field field : {ULAZ1_, IZLA1_, ULAZ3_, IZLA3_, ULAZ2_, IZLA2_, ULAZ4_, IZLA4_, GAME_, MISTERY_, MIS_,
                                  GAME1_, MISTERY1_, MIS1_})
            values += QString::number(row.whole(field));
        return values;
    }

    Firm firm;
    Desktop desktop;
    QProcess* program_ = nullptr;
};

TEST_F(Typing, FourteenCountersTypedWithoutLookingStandWhereTheyBelong)
{
    for (const auto& [pace, lowest] : {std::pair(u"4"_s, 11), {u"50"_s, 51}}) {
        QStringList counters;
        for (int i = 0; i < 14; ++i)
            counters += QString::number(lowest + i);
        desktop.run(u"xdotool"_s, {u"type"_s, u"--delay"_s, pace, u"--"_s, counters.join(u'\r') + u'\r'});
        closeItem();
        EXPECT_EQ(stored(), counters);
        must(desktop.press(u"UNIT Registry | 1"_s, u"Tab"_s));
        openItem();
    }
}

// Whoever leaves by Esc presses it until all is closed.
TEST_F(Typing, ThreeEscAQuarterOfASecondApartLoseNothing)
{
    const auto leaveTo = [&](const QString& window) {
        desktop.run(u"xdotool"_s, {u"key"_s, u"--delay"_s, u"250"_s, u"Escape"_s, u"Escape"_s, u"Escape"_s});
        // On a slow computer one of them may come while a window is closing, where it counts for none.
        for (int more = 0; more < 2 && !desktop.waitForFocus(window); ++more)
            desktop.keys(u"Escape"_s);
        must(desktop.waitForFocus(window));
    };
    must(desktop.fill(item, {u"95000"_s, u"530000"_s}));
    leaveTo(u"S O L V A R"_s);
    EXPECT_EQ(firm.row(APT, 2).whole(IZLA1_), 530000);
    must(desktop.press(u"S O L V A R"_s, u"alt+u Return"_s));
    must(desktop.press(u"UNIT Registry | 1"_s, u"Tab"_s));
    openItem();
    must(desktop.press(item, u"alt+p"_s));
    must(desktop.fill(commission, {u"40"_s}));
    leaveTo(u"UNIT Registry | 1"_s);
    EXPECT_EQ(firm.row(APT, 2).hundredths(PROC0_), 40'00);
}

// A form takes a moment to come up, and its Esc may be faster.
TEST_F(Typing, TheMenuOpensByItsKeyBehindAFormThatWasClosedBeforeItStoodThere)
{
    closeItem();
    must(desktop.answer(u"Account Card"_s, u"Escape"_s));
    must(desktop.answer(u"UNIT Registry | 1"_s, u"Escape"_s));
    for (int i = 0; i < 5; ++i) {
        must(desktop.press(u"S O L V A R"_s, u"Return Escape"_s));
        QThread::msleep(500); // the system hides it only after it has shown it
        must(desktop.press(u"S O L V A R"_s, u"alt+u Return"_s));
        must(desktop.answer(u"UNIT Registry | 1"_s, u"Escape"_s));
    }
}

TEST_F(Typing, AClickedButtonActsBehindTheFieldThatIsLeft)
{
    must(desktop.fill(item, {u"11"_s}));
    desktop.click(item, {110, 602}); // COMMISSION
    must(desktop.fill(commission, {u"40"_s, u"5"_s, {}}));
    must(desktop.answer(commission, u"Escape"_s));
    closeItem();
    EXPECT_EQ(stored().first(2).join(u' '), u"11 80000"_s);
    EXPECT_EQ(firm.row(APT, 2).hundredths(PROC0_), 40'00);
    EXPECT_EQ(firm.row(APT, 2).hundredths(PROC1_), 5'00);
}

TEST_F(Typing, WhatIsOpenStaysInFrontWhenTheFrameOfTheMainWindowIsClicked)
{
    const QPoint ofForm = desktop.place(item).topLeft() + QPoint(4, 4);
    const QPoint ofAccount = desktop.place(u"Account Card"_s).topLeft() + QPoint(4, 4);
    const auto isMainWindow = [&](QPoint at) { // its ground is dark red, theirs are light
        const QColor colour = desktop.picture().pixelColor(at);
        return colour.red() > 2 * colour.green();
    };
    desktop.click(desktop.place(u"S O L V A R"_s).topLeft() + QPoint(300, -8));
    QThread::msleep(500); // the system lays it over the others first
    EXPECT_TRUE(waitUntil([&] { return !isMainWindow(ofAccount) && !isMainWindow(ofForm); }));
    must(desktop.waitForFocus(item));
}

TEST_F(Typing, AMinimizedFormComesBackBeforeItTakesAKey)
{
    const QString below = u"Account Card"_s;
    desktop.minimize(item, below);
    desktop.keys(u"5"_s);
    must(desktop.waitForFocus(item));
    desktop.minimize(item, below);
    desktop.click(u"S O L V A R"_s, {300, 60});
    must(desktop.waitForFocus(item));
    closeItem();
    EXPECT_EQ(stored().first(), u"90000"_s);
}

// As after long work: the message comes when its reader is busy elsewhere.
TEST_F(Typing, WhoHasGoneOnInAnotherProgramDoesNotAnswerAMessageFromThere)
{
    const QString elsewhere = u"Dossier"_s;
    desktop.start(firm / u"NOTEEDIT"_s, {u"NOTE.TXT"_s, {}, {}, {}, elsewhere});
    must(desktop.waitForFocus(elsewhere));
    must(desktop.activate(item));
    must(desktop.press(item, u"Up Up Up minus 1"_s)); // no month
    ::kill(pid_t(program_->processId()), SIGSTOP);
    desktop.keys(u"Return"_s);
    must(desktop.activate(elsewhere));
    ::kill(pid_t(program_->processId()), SIGCONT);
    must(desktop.waitForWindow(stop));
    desktop.keys(u"5 Return"_s);
    must(desktop.waitForFocus(elsewhere));
    must(desktop.activate(stop));
    must(desktop.answer(stop, u"Return"_s));
    must(desktop.press(item, u"ctrl+z"_s));
    closeItem();
    EXPECT_EQ(stored().first(2).join(u' '), u"90000 80000"_s);
}

} // namespace

#endif
