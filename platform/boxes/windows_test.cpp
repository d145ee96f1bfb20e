#include "platform/boxes/windows.h"

#include "platform/boxes/boxes.h"
#include "platform/text/code_page.h"
#include "testing/picture.h"
#include "testing/program_folder.h"
#include "testing/window_steps.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QScreen>
#include <QTest>
#include <QToolButton>
#include <gtest/gtest.h>

using namespace boxes;
using namespace Qt::StringLiterals;

namespace {

// Every window of the boxes: nothing cut off, nothing overlapping.
void expectWhole(QWidget& window)
{
    const QList<QPushButton*> buttons = window.findChildren<QPushButton*>();
    for (const QPushButton* button : buttons) {
        EXPECT_TRUE(window.rect().contains(button->geometry())) << button->text().toStdString();
        EXPECT_LE(QFontMetrics(button->font()).horizontalAdvance(button->text().trimmed()) + 8, button->width())
            << button->text().toStdString();
        for (const QPushButton* other : buttons)
            EXPECT_TRUE(other == button || !other->geometry().intersects(button->geometry()));
    }
    for (const QLabel* label : window.findChildren<QLabel*>())
        EXPECT_TRUE(label->isHidden() || label->sizeHint().width() <= label->width()) << label->text().toStdString();
}

std::function<void(QWidget&)> press(std::initializer_list<Qt::Key> list, const QString& pictureName = {})
{
    return [list = std::vector(list), pictureName](QWidget& window) {
        expectWhole(window);
        if (!pictureName.isEmpty())
            savePicture(window, pictureName);
        for (const Qt::Key key : list)
            keys(window, {key});
    };
}

TEST(AlertWindow, GivesTheNumberOfTheButtonThatTheKeysChose)
{
    const Windows windows;
    const AlertOptions five{.text = u"Izbor:;jedan od pet"_s,
                            .buttons = QStringList{u"1"_s, u"2"_s, u"3"_s, u"4"_s, u"5"_s, u"6"_s}, .icon = 12};
    const std::pair<std::vector<Qt::Key>, int> cases[] = {
        {{Qt::Key_Return}, 1},
        {{Qt::Key_Escape}, 0},
        {{Qt::Key_Right, Qt::Key_Enter}, 2},
        {{Qt::Key_Left, Qt::Key_Return}, 5},
        {{Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Space}, 3},
        {{Qt::Key_Right, Qt::Key_Down, Qt::Key_Right, Qt::Key_Up, Qt::Key_Return}, 3},
    };
    for (const auto& [pressed, chosen] : cases) {
        WindowSteps steps;
        steps.in(u"MERVO Systems"_s, [&](QWidget& window) {
            EXPECT_FALSE(window.windowFlags().testFlag(Qt::WindowCloseButtonHint));
            for (const Qt::Key key : pressed)
                keys(window, {key});
        });
        EXPECT_EQ(ALERTBOX(five), chosen) << pressed.front();
    }
}

TEST(AlertWindow, TakesNoKeyThatWasHeldBeforeItCame)
{
    const Windows windows;
    WindowSteps steps;
    steps.in(u"GREŠKA"_s, [](QWidget& window) {
        QKeyEvent held(QEvent::KeyPress, Qt::Key_Return, Qt::NoModifier, u"\r"_s, true);
        QApplication::sendEvent(window.focusWidget(), &held);
        EXPECT_TRUE(window.isVisible());
        keys(window, {Qt::Key_Return});
        EXPECT_FALSE(window.isVisible());
    });
    C_GRESKA();
}

TEST(AlertWindow, ShowsEveryKindOfMessageWhole)
{
    const Windows windows;
    WindowSteps steps;
    const auto look = [&](const char* name) { steps.in({}, press({Qt::Key_Return}, QString::fromLatin1(name))); };
    look("box-default");
    ALERTBOX();
    look("box-error");
    C__GRESKA();
    look("box-information");
    C__PORUKA(u"Nije bilo nikakvih izmena"_s, u"OK"_s);
    look("box-question");
    EXPECT_TRUE(F_ND(u"Delete the item? - Obrisati stavku?"_s, u"00012  13.05.2024"_s, u"X"_s, u"DELETE"_s));
    look("box-warning");
    ALERTBOX({.text = u"Changing Company and Object can result in damage data;;Promena firme i objekta može oštetiti podatke"_s,
              .buttons = QStringList{u"Change"_s, u"Cancel"_s},
              .title = u"STOP :: Changing Company and Object can result in damage data"_s, .font = u"H"_s,
              .colour = u"R"_s, .libraryPicture = 3333});
    look("box-bold");
    ALERTBOX({.text = u"CAN NOT WEB CONNECTION;- Internet is stopped;- Network is discontinued;- Host address not found;"
                      "- Login is incorrect;- Password is incorrect..."_s,
              .buttons = QStringList{u"    OK    "_s}, .icon = 13, .title = u"NOT CONNECTION"_s, .font = u"HB"_s,
              .colour = u"R"_s});
    look("box-print-or-view");
    EXPECT_EQ(STAMPA_1(u"SERVICE CARD 00012"_s, u"View or Print document - Pregled ili štampa"_s), PrintOrView::Print);
    look("box-busy");
    S_NET(u"REGISTAR APARATA"_s);
    look("box-wide-line");
    C_GRESKA(u"Fajl ne može da se upiše:;"_s + u"C:\\SOLVAR\\FIRME\\FIRMA-01\\2024\\"_s.repeated(12));
}

TEST(AlertWindow, ScrollsALongTextInsideTheScreen)
{
    const Windows windows;
    QString text;
    for (int i = 1; i <= 120; ++i)
        text += u"%1. Red uputstva, koji objašnjava šta radi taster na ovom ekranu.\r\n"_s.arg(i);
    WindowSteps steps;
    steps.in(u"Uputstvo"_s, [](QWidget& window) {
        EXPECT_LE(window.height(), window.screen()->availableSize().height());
        keys(window, {Qt::Key_PageDown});
        savePicture(window, u"box-long-text"_s);
        keys(window, {Qt::Key_End, Qt::Key_Return});
    });
    C__PROCITAJ(text, u"Uputstvo"_s, {}, u"H"_s, u"B"_s);
}

TEST(PromptWindow, TakesOneValueAsLongAsTheInitialText)
{
    const Windows windows;
    WindowSteps steps;
    steps.in({}, [](QWidget& window) {
        expectWhole(window);
        typeText(window, u"0123456789"_s);
        savePicture(window, u"prompt-text"_s);
        keys(window, {Qt::Key_Return});
    });
    EXPECT_EQ(EZADAJ(QString(8, u' '), u"NAME: traži po delu naziva"_s, u"Search by part name"_s), u"01234567"_s);
    steps.in(u"Nova šifra"_s, [](QWidget& window) {
        expectWhole(window);
        typeText(window, u"4x2"_s); // replaces the old value
        savePicture(window, u"prompt-number"_s);
        keys(window, {Qt::Key_Return});
    });
    EXPECT_EQ(EUPIS(17, 5, u"New code:"_s, u"Nova šifra"_s), 42);
    steps.in(u"CODE:"_s, press({Qt::Key_1, Qt::Key_Escape}, u"prompt-code"_s));
    EXPECT_EQ(EUPIS0(u"     "_s, u"CODE:"_s), QString());
}

TEST(PromptWindow, AsksForARangeUntilItIsOne)
{
    const ProgramFolder folder;
    const Windows windows;
    WindowSteps steps;
    steps.in(u"Report for period"_s, [](QWidget& window) {
        expectWhole(window);
        typeText(window, u"31032024"_s);
        keys(window, {Qt::Key_Return});
        typeText(window, u"1.3.2024"_s);
        keys(window, {Qt::Key_Return});
        EXPECT_TRUE(window.isVisible());
        savePicture(window, u"prompt-period"_s);
        window.findChild<QToolButton*>()->click(); // the calendar of the first date
        keys(window, {Qt::Key_Down});
        typeText(window, u"31.3.2024"_s);
        keys(window, {Qt::Key_Return});
    });
    steps.in(u"Datum"_s, press({Qt::Key_Home, Qt::Key_Return}, u"date-pop-up"_s));
    EXPECT_EQ(PERIOD_DATUMA2(u"Report for period"_s), (DateRange{{2024, 3, 1}, {2024, 3, 31}}));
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
            progress.step();
        ASSERT_NE(panel(), nullptr);
        savePicture(*panel(), u"wait-window"_s);
        QTest::mouseClick(&below, Qt::LeftButton);
        QTest::keyClick(&below, Qt::Key_Space);
        EXPECT_EQ(clicks, 1);

        // A question in the middle of the work gets its answer.
        WindowSteps steps;
        steps.in(u"Pitanje"_s, [&](QWidget& window) {
            EXPECT_EQ(panel(), nullptr);
            keys(window, {Qt::Key_Return});
        });
        EXPECT_TRUE(C__NEDA(u"Dalje?"_s, u"Pitanje"_s));
        EXPECT_NE(panel(), nullptr);
    }
    EXPECT_EQ(panel(), nullptr);
    QTest::mouseClick(&below, Qt::LeftButton);
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(QApplication::overrideCursor(), nullptr);
}

TEST(TextViewer, ShowsAndSearchesAFile)
{
    const ProgramFolder folder;
    const Windows windows;
    QString report = u"\r\n  SERVISNA KARTICA\r\n"_s;
    for (int i = 1; i <= 200; ++i)
        report += u"  %1  Zamena štampača, broj %1\r"_s.arg(i, 5, 10, QChar(u'0'));
    folder.write(u"TXT/lista.txt"_s, text::encode(report));
    WindowSteps steps;
    steps.in(u"lista.txt"_s, [](QWidget& window) {
        keys(window, {Qt::Key_F}, Qt::ControlModifier);
        typeText(window, u"BROJ 0015"_s);
        auto* text = window.findChild<QPlainTextEdit*>();
        EXPECT_EQ(text->textCursor().selectedText(), u"broj 0015"_s);
        EXPECT_EQ(text->textCursor().blockNumber(), 151);
        keys(window, {Qt::Key_Return, Qt::Key_F3});
        EXPECT_EQ(text->textCursor().blockNumber(), 153);
        savePicture(window, u"text-viewer"_s);
        keys(window, {Qt::Key_Escape});
    });
    LISTAJ(u"TXT\\lista.txt"_s);
    steps.in(u"GREŠKA"_s, press({Qt::Key_Return}));
    LISTAJ(u"TXT\\nema.txt"_s);
}

} // namespace
