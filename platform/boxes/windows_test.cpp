#include "platform/boxes/windows.h"

#include "platform/boxes/boxes.h"
#include "testing/picture.h"
#include "testing/window_steps.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTest>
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

} // namespace
