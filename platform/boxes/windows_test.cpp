#include "platform/boxes/windows.h"

#include "platform/boxes/alert_window.h"
#include "platform/boxes/boxes.h"
#include "platform/boxes/text_area.h"
#include "platform/files/long_work.h"
#include "platform/modal/modal.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "testing/picture.h"
#include "testing/program_folder.h"
#include "testing/window_steps.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QLineEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QScrollBar>
#include <QTest>
#include <QTimer>

#include <gtest/gtest.h>

using namespace boxes;

namespace {

TEST(AlertWindow, GivesTheNumberOfTheButtonThatTheKeysChose)
{
    const Windows windows;
    const AlertOptions five{.text = u"Izbor:;jedan od pet"_s,
                            .buttons = QStringList{u"1"_s, u"2"_s, u"3"_s, u"4"_s, u"5"_s, u"6"_s},
                            .icon = 12};
    const std::pair<const char*, int> cases[] = {
        {"{Enter}", 1},
        {"{Esc}", 0},
        {"{Right}{Enter}", 2},
        {"{Left}{Enter}", 5},
        {"{Tab}{Tab}{Space}", 3},
        {"{Right}{Down}{Right}{Up}{Enter}", 3},
        {"c00057{Insert}{Enter}", 1},
        {"12{Esc}", 0},
    };
    for (const auto& [pressed, chosen] : cases) {
        WindowSteps steps{{.window = u"MERVO Systems"_s, .keys = QString::fromLatin1(pressed)}};
        EXPECT_EQ(ALERTBOX(five), chosen) << pressed;
    }
    WindowSteps withoutText{{.window = u"Empty"_s, .keys = u"{Enter}"_s}};
    EXPECT_EQ(showAlert({.title = u"Empty"_s, .buttons = {u"OK"_s}}), 1);
}

TEST(AlertWindow, TakesNoKeyThatWasHeldBeforeItCame)
{
    const Windows windows;
    WindowSteps steps;
    steps.in(u"GREŠKA"_s, [](QWidget& window) {
        QKeyEvent held(QEvent::KeyPress, Qt::Key_Return, Qt::NoModifier, u"\r"_s, true);
        QApplication::sendEvent(window.focusWidget(), &held);
        const auto& box = dynamic_cast<const ::windows::ModalWindow&>(window);
        EXPECT_TRUE(box.isRunning());
        keys(window, {Qt::Key_Return});
        EXPECT_FALSE(box.isRunning());
    });
    C_GRESKA();
}

// In the meantime the keyboard would go to another program.
TEST(AlertWindow, TheOnlyOneStandsUntilTheProgramShowsItsNextWindowOrWaits)
{
    const Windows windows;
    const auto stands = [] { return std::ranges::any_of(QApplication::topLevelWidgets(), &QWidget::isVisible); };
    WindowSteps steps{{.window = u"GREŠKA"_s, .keys = u"{Enter}"_s}};
    C_GRESKA();
    EXPECT_TRUE(stands());
    QApplication::processEvents();
    EXPECT_FALSE(stands());
}

TEST(AlertWindow, AClickThatWaitsWhileItOpensStartsNothingAgain)
{
    const Windows windows;
    int asked = 0;
    QPushButton ask(u"Rank list"_s);
    QObject::connect(&ask, &QPushButton::clicked, [&] {
        ++asked;
        EXPECT_FALSE(F_ND(u"Print?"_s, {}, u"?"_s, u"Rank list"_s));
    });
    ask.show();
    const QPointF at = ask.rect().center();
    for (const bool down : {true, false})
        QCoreApplication::postEvent(ask.windowHandle(),
                                    new QMouseEvent(down ? QEvent::MouseButtonPress : QEvent::MouseButtonRelease, at,
                                                    ask.mapToGlobal(at), Qt::LeftButton,
                                                    down ? Qt::LeftButton : Qt::NoButton, {}));
    WindowSteps steps{{.window = u"Rank list"_s, .keys = u"{Esc}"_s}};
    ask.click();
    EXPECT_EQ(asked, 1);
}

TEST(AlertWindow, AnErrorThatCameWhileItOpensTakesClicks)
{
    const Windows windows;
    QTimer::singleShot(0, [] { C_GRESKA(u"Pogrešan datum"_s, u"First"_s); });
    WindowSteps steps{{.window = u"First"_s, .click = u"Nastavi"_s}, {.window = u"Second"_s, .keys = u"{Esc}"_s}};
    EXPECT_FALSE(F_ND(u"Print?"_s, {}, u"?"_s, u"Second"_s));
}

TEST(AlertWindow, GivesEachLineOfAReasonItsOwnPlace)
{
    const Windows windows;
    std::vector<QSize> sizes;
    for (const QString& text : {u"Not saved;Access denied;NOTE.TXT"_s, u"Not saved;Access denied\nNOTE.TXT"_s}) {
        WindowSteps steps{{.look = [&](QWidget& window) { sizes.push_back(window.size()); }, .keys = u"{Enter}"_s}};
        ALERTBOX({.text = text});
    }
    EXPECT_EQ(sizes.at(0), sizes.at(1));
}

TEST(AlertWindow, ShowsEveryKindOfMessageWhole)
{
    const Windows windows;
    const std::pair<const char*, std::function<void()>> boxes[] = {
        {"default", [] { ALERTBOX(); }},
        {"error", [] { C__GRESKA(); }},
        {"information", [] { C__PORUKA(u"Nije bilo nikakvih izmena"_s, u"OK"_s); }},
        {"question",
         [] { F_ND(u"Delete the item? - Obrisati stavku?"_s, u"00012  13.05.2024"_s, u"X"_s, u"DELETE"_s); }},
        {"warning",
         [] {
             ALERTBOX({.text = u"Changing Company and Object can result in damage data;;"
                               "Promena firme i objekta može oštetiti podatke"_s,
                       .buttons = QStringList{u"Change"_s, u"Cancel"_s},
                       .title = u"STOP :: Changing Company and Object can result in damage data"_s,
                       .font = u"H"_s,
                       .colour = u"R"_s,
                       .libraryPicture = 3333});
         }},
        {"bold",
         [] {
             ALERTBOX({.text = u"CAN NOT WEB CONNECTION;- Internet is stopped;- Network is discontinued;"
                               "- Host address not found;- Login is incorrect;- Password is incorrect..."_s,
                       .buttons = QStringList{u"    OK    "_s},
                       .icon = 13,
                       .title = u"NOT CONNECTION"_s,
                       .font = u"HB"_s,
                       .colour = u"R"_s});
         }},
        {"print-or-view", [] { STAMPA_1(u"SERVICE CARD 00012"_s, u"View or Print document - Pregled ili štampa"_s); }},
        {"busy", [] { S_NET(u"REGISTAR APARATA"_s); }},
        {"wide-line",
         [] { C_GRESKA(u"Fajl ne može da se upiše:;"_s + u"C:\\SOLVAR\\FIRME\\FIRMA-01\\2024\\"_s.repeated(12)); }},
        {"long-text",
         [] {
             QString text;
             for (int i = 1; i <= 120; ++i)
                 text += u"%1. Red uputstva, koji objašnjava šta radi taster na ovom ekranu.\r\n"_s.arg(i);
             C__PROCITAJ(text, u"Uputstvo"_s, {}, u"H"_s, u"B"_s);
         }},
    };
    for (const auto& [name, show] : boxes) {
        WindowSteps steps{{.keys = u"{PgDown}"_s},
                          {.picture = u"box-"_s + QString::fromLatin1(name), .keys = u"{Enter}"_s}};
        show();
    }
}

TEST(PromptWindow, TakesOneValueAsLongAsTheInitialText)
{
    const Windows windows;
    WindowSteps steps{{.window = u"NAME"_s, .keys = u"0123456789"_s},
                      {.picture = u"prompt-text"_s, .keys = u"{Enter}"_s},
                      {.window = u"Nova šifra"_s, .keys = u"2.5{Enter}42"_s},
                      {.picture = u"prompt-number"_s, .keys = u"{Enter}"_s},
                      {.window = u"CODE:"_s, .keys = u"1"_s},
                      {.picture = u"prompt-code"_s, .keys = u"{Esc}"_s},
                      {.window = u"CODE:"_s, .keys = u"7{Tab}{Enter}"_s}}; // on the button
    EXPECT_EQ(EZADAJ(QString(8, u' '), u"NAME: traži po delu naziva"_s, u"Search by part name"_s), u"01234567"_s);
    EXPECT_EQ(EUPIS(17, 5, u"New code:"_s, u"Nova šifra"_s), 42); // not 25
    EXPECT_EQ(EUPIS0(u"     "_s, u"CODE:"_s), QString());
    EXPECT_EQ(EUPIS0(u"     "_s, u"CODE:"_s), u"7"_s);
}

TEST(PromptWindow, RefusesLettersThatNoTableHolds)
{
    const Windows windows;
    WindowSteps steps{{.window = u"CODE"_s,
                       .look = [](QWidget& window) { window.findChild<QLineEdit*>()->setText(u"Ж1"_s); },
                       .keys = u"{Enter}Z1{Enter}"_s}};
    EXPECT_EQ(EUPIS0(u"     "_s, u"CODE:"_s), u"Z1"_s);
}

TEST(PromptWindow, AsksForARangeUntilItIsOne)
{
    const ProgramFolder folder;
    const Windows windows;
    const auto clickFirstDate = [](QWidget& window) {
        const auto* date = window.findChild<QLineEdit*>();
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, date->mapTo(&window, date->rect().center()));
    };
    WindowSteps steps{
        {.window = u"Report for period"_s, .keys = u"1.3{Enter}31.3{Enter}"_s}, // of which year?
        {.look = clickFirstDate, .keys = u"31032024{Tab}1.3.2024{Enter}"_s},
        {.window = u"Report for period"_s, .picture = u"prompt-period"_s, .click = u"Kalendar"_s}, // of the first date
        {.window = u"Datum"_s, .picture = u"date-pop-up"_s, .keys = u"{Home}{Enter}"_s},
        {.window = u"Report for period"_s, .look = clickFirstDate, .keys = u"2.3.2024{Tab}31.3.2024{Enter}"_s}};
    EXPECT_EQ(PERIOD_DATUMA2(u"Report for period"_s), (DateRange{{2024, 3, 2}, {2024, 3, 31}}));
}

TEST(Calendar, TakesADateByDigitsOrArrows)
{
    const Windows windows;
    const std::pair<const char*, QDate> cases[] = {{"{Enter}", {2014, 3, 8}},
                                                   {"05.02.2015{Enter}", {2015, 2, 5}},
                                                   {"31122014{Enter}", {2014, 12, 31}},
                                                   {"{Down}{Left}{Enter}", {2014, 3, 14}},
                                                   {"{PgUp}{End}{Enter}", {2014, 2, 28}},
                                                   {"31022014{Enter}1.4.2014{Enter}", {2014, 4, 1}},
                                                   {"0105{Enter}1.4.2014{Enter}", {2014, 4, 1}},
                                                   {"05{Esc}", {}}};
    for (const auto& [pressed, date] : cases) {
        WindowSteps steps{{.window = u"Datum"_s, .keys = QString::fromLatin1(pressed)}};
        EXPECT_EQ(pickDate({2014, 3, 8}).value_or(QDate()), date) << pressed;
    }
}

TEST(WaitWindow, ComesOnlyForLongWorkAndTakesNoInput)
{
    const Windows windows;
    QPushButton below(u"Obriši"_s);
    int clicks = 0;
    QObject::connect(&below, &QPushButton::clicked, [&] { ++clicks; });
    below.resize(400, 200);
    below.show();
    below.activateWindow();
    QCoreApplication::processEvents();

    const auto panel = []() -> QWidget* {
        for (QWidget* widget : QApplication::topLevelWidgets()) {
            const auto* bar = widget->findChild<QProgressBar*>();
            if (bar && bar->isVisible())
                return bar->window();
        }
        return nullptr;
    };
    {
        Progress progress(1000, u"Indeksiranje ..."_s);
        for (int i = 0; i < 100; ++i)
            progress.step();
        EXPECT_EQ(panel(), nullptr);
        QTest::mouseClick(&below, Qt::LeftButton);
        EXPECT_EQ(clicks, 1);

        QElapsedTimer clock;
        clock.start();
        while (!panel() && clock.elapsed() < 5000)
            files::stillWorking(); // as the walk through a table does
        ASSERT_NE(panel(), nullptr);
        savePicture(*panel(), u"wait-window"_s);
        QTest::mouseClick(&below, Qt::LeftButton);
        QTest::keyClick(&below, Qt::Key_Space);
        EXPECT_EQ(clicks, 1);

        // A question in the middle of the work gets its answer.
        WindowSteps steps{
            {.window = u"Pitanje"_s, .look = [&](QWidget&) { EXPECT_EQ(panel(), nullptr); }, .keys = u"{Enter}"_s}};
        EXPECT_TRUE(C__NEDA(u"Dalje?"_s, u"Pitanje"_s));
        EXPECT_NE(panel(), nullptr);
    }
    EXPECT_EQ(panel(), nullptr);
    QTest::mouseClick(&below, Qt::LeftButton);
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(QApplication::overrideCursor(), nullptr);
}

TEST(TextViewer, SearchesAndPrintsWhatItShows)
{
    const ProgramFolder folder;
    struct : Windows {
        bool print(const TextPrint& print) override
        {
            printed = print.text.value();
            return true;
        }
        QString printed;
    } windows;
    QString report = u"\r\n  SERVISNA KARTICA\r\n"_s;
    for (int i = 1; i <= 200; ++i)
        report += u"  %1  Zamena štampača, broj %1\r"_s.arg(i, 5, 10, QChar(u'0'));
    folder.write(u"TXT/lista.txt"_s, text::encode(report));
    const auto isMarked = [](const QString& text, int line) {
        return [text, line](QWidget& window) {
            const auto& area = dynamic_cast<TextArea&>(*window.findChild<QAbstractScrollArea*>());
            EXPECT_EQ(area.markedText(), text);
            EXPECT_EQ(area.markedLine(), line);
            EXPECT_LE(area.verticalScrollBar()->value(), line);
            EXPECT_GT(area.verticalScrollBar()->value() + area.verticalScrollBar()->pageStep(), line);
        };
    };
    WindowSteps steps{
        {.window = u"lista.txt"_s, .keys = u"{Ctrl+F}BROJ 0015"_s},
        {.look = isMarked(u"broj 0015"_s, 151), .keys = u"{Enter}{F3}"_s},
        {.picture = u"text-viewer"_s, .look = isMarked(u"broj 0015"_s, 153), .keys = u"{PgUp}{PgUp}{F3}"_s},
        {.look = isMarked(u"broj 0015"_s, 151), .keys = u"{Ctrl+F}servisna"_s},
        {.look =
             [&](QWidget& window) {
                 isMarked(u"SERVISNA"_s, 1)(window);
                 folder.write(u"TXT/lista.txt"_s, "the list of another program");
             },
         .keys = u"{Ctrl+P}{Esc}"_s},
        {.window = u"GREŠKA"_s, .keys = u"{Enter}"_s}};
    LISTAJ(u"TXT\\lista.txt"_s);
    EXPECT_EQ(windows.printed, report);
    LISTAJ(u"TXT\\nema.txt"_s);
}

} // namespace
