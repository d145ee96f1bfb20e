// Who types fast or without looking, while messages come in between.
#include "platform/boxes/boxes.h"
#include "platform/boxes/windows.h"
#include "platform/dates/date_field.h"
#include "platform/modal/open_windows.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "testing/window_steps.h"

#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QLineEdit>
#include <QMenu>
#include <QPointer>
#include <QPushButton>
#include <QTest>
#include <QTimer>
#include <QVBoxLayout>
#include <QWindow>

#include <array>

#include <gtest/gtest.h>

using namespace windows;

namespace {

// Every counter below 100 brings a message, and is kept.
struct Counters {
    Counters()
    {
        for (size_t i = 0; i < values.size(); ++i)
            form.add(Entry{.at = cells(1 + double(i), 2, 10, 1),
                           .value = Value::ofWhole(values.at(i), 6),
                           .check = [](const Typed& typed) {
                               if (typed.whole() < 100)
                                   boxes::C_GRESKA(u"Lower than before"_s, u"Lower"_s);
                               return true;
                           }});
        form.add(Button{.at = cells(6, 2, 10, 1.4), .caption = u"Clear"_s, .keys = "F5", .action = [&] { ++cleared; }});
    }

    const boxes::Windows boxes;
    std::array<qint64, 4> values = {1, 2, 3, 4};
    int cleared = 0;
    Form form{{.title = u"Counters"_s, .cellsWide = 40, .cellsHigh = 8}};
};

using Values = std::array<qint64, 4>;

TEST(TypingAhead, AnEnterThatWasPressedBeforeAQuestionStoodThereDoesNotAnswerIt)
{
    const boxes::Windows boxes;
    qint64 number = 1;
    bool yes = false;
    Form form{{.title = u"Counter"_s, .cellsWide = 40, .cellsHigh = 8}};
    form.add(Entry{.at = cells(1, 2, 10, 1), .value = Value::ofWhole(number, 6), .check = [&](const Typed&) {
                       yes = boxes::C__NEDA(u"Delete?"_s, u"Question"_s);
                       return true;
                   }});
    const auto quickly = [](QWidget& window) {
        typeText(window, u"50"_s);
        // The question opens within the Enter, and has no focus before this has come.
        QTimer::singleShot(0, &window, [&window] { keys(window, {Qt::Key_Return}); });
        keys(window, {Qt::Key_Return});
    };
    WindowSteps steps{{.window = u"Counter"_s, .look = quickly},
                      {.window = u"Question"_s, .keys = u"{Esc}"_s},
                      {.window = u"Counter"_s, .keys = u"{Esc}"_s}};
    form.run();
    EXPECT_FALSE(yes);
}

// As Windows does with a key that was pressed before a menu had closed.
TEST(TypingAhead, AKeyForAMenuThatHasClosedIsTypedIntoTheWindow)
{
    qint64 number = 1;
    Form form{{.title = u"Counter"_s, .cellsWide = 40, .cellsHigh = 8}};
    form.add(Entry{.at = cells(1, 2, 10, 1), .value = Value::ofWhole(number, 6)});
    const auto look = [](QWidget& window) {
        QMenu menu(&window);
        menu.addAction(u"Open"_s);
        menu.popup({});
        menu.close();
        QTest::keyClick(menu.windowHandle(), Qt::Key_5);
    };
    WindowSteps steps{{.window = u"Counter"_s, .look = look, .keys = u"{Esc}"_s}};
    form.run();
    EXPECT_EQ(number, 5);
}

// On Windows an open list gets the keys, while the window below keeps the focus.
TEST(TypingAhead, EnterAndEscCloseOnlyAnOpenListAlsoWhenHeldDownAndTheNextKeyIsForTheWindow)
{
    guardInput();
    QDialog dialog;
    QVBoxLayout rows(&dialog);
    QComboBox list;
    list.setEditable(true);
    list.addItems({u"10"_s, u"20"_s});
    dates::DateField date(QDate(2027, 3, 10));
    QPushButton resize(u"Resize"_s);
    resize.setDefault(true);
    for (QWidget* widget : std::initializer_list<QWidget*>{&list, &date, &resize})
        rows.addWidget(widget);
    int resized = 0;
    QObject::connect(&resize, &QPushButton::clicked, [&] { ++resized; });
    dialog.show();
    for (QWidget* field : std::initializer_list<QWidget*>{&list, &date})
        for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Escape}) {
            field->setFocus();
            keys(dialog, {Qt::Key_F4});
            ASSERT_TRUE(QApplication::activePopupWidget());
            const QPointer<QWindow> opened = QApplication::activePopupWidget()->windowHandle();
            dialog.windowHandle()->requestActivate();
            ASSERT_TRUE(QTest::qWaitFor([&] { return QGuiApplication::focusWindow() == dialog.windowHandle(); }));
            QTest::keyPress(opened, key);
            EXPECT_FALSE(QApplication::activePopupWidget());
            QKeyEvent held(QEvent::KeyPress, key, {}, {}, true);
            QCoreApplication::sendEvent(dialog.windowHandle(), &held);
            EXPECT_TRUE(dialog.isVisible());
            EXPECT_EQ(resized, 0);
            if (opened) // the calendar is gone
                QTest::keyClick(opened, Qt::Key_5);
        }
    EXPECT_EQ(list.currentText(), u"1055"_s);
}

// The whole card on a keyboard that still types Cyrillic letters, and a number that is too long.
TEST(TypingAhead, BehindARefusedValueEachOneStandsInItsOwnField)
{
    const boxes::Windows boxes;
    QString name = u"Kralj"_s, description = u"x"_s, group;
    qint64 number = 7;
    QDate date(2024, 5, 31);
    Form form{{.title = u"Card"_s, .cellsWide = 40, .cellsHigh = 9}};
    Value stored = Value::of(name, 20);
    stored.forTable = true;
    form.add(Entry{.at = cells(1, 2, 20, 1), .value = stored});
    form.add(Entry{.at = cells(2, 2, 20, 1), .value = Value::of(description, 20)});
    form.add(Entry{.at = cells(3, 2, 20, 1), .value = Value::ofWhole(number, 3)});
    form.add(Entry{.at = cells(4, 2, 20, 1), .value = Value::of(date)});
    form.add(Entry{.at = cells(5, 2, 20, 1), .value = Value::of(group, 20)});
    const auto nothingIsWrong = [&](QWidget&) {
        EXPECT_EQ(name, u"Kralj"_s);
        EXPECT_EQ(description, u"444"_s);
        EXPECT_EQ(number, 7);
        EXPECT_EQ(date, QDate(2024, 5, 31));
        EXPECT_EQ(group, u"555"_s);
    };
    WindowSteps steps{
        {.window = u"Card"_s, .keys = u"Шаран{Enter}444{Enter}1234{Enter}31022024{Enter}555"_s},
        {.window = u"Card"_s, .picture = u"form-left-refused"_s, .keys = u"{Esc}"_s},
        {.window = u"GREŠKA"_s, .picture = u"box-left-refused"_s, .look = nothingIsWrong, .keys = u"666{Esc}"_s},
        {.window = u"Card"_s, .look = nothingIsWrong, .keys = u"Šaran{Enter}{Enter}{Ctrl+Z}{Enter}01022024{Esc}"_s}};
    form.run();
    EXPECT_EQ(name, u"Šaran"_s);
    EXPECT_EQ(number, 7);
    EXPECT_EQ(date, QDate(2024, 2, 1));
    EXPECT_EQ(group, u"555"_s);
}

TEST(TypingAhead, BehindTheMessageAClickedFieldHasTheFocusAndAClickedButtonIsPressed)
{
    Counters counters;
    // A message opens within the press, and the release comes while it stands there.
    QPointer<QWidget> pressed;
    const auto press = [&](QWidget* on) {
        pressed = on;
        QTest::mousePress(on->window()->windowHandle(), Qt::LeftButton, {},
                          on->mapTo(on->window(), on->rect().center()));
    };
    const auto release = [&](QWidget&) {
        QTest::mouseRelease(pressed->window()->windowHandle(), Qt::LeftButton, {},
                            pressed->mapTo(pressed->window(), pressed->rect().center()));
    };
    WindowSteps steps{{.window = u"Counters"_s, .keys = u"50"_s},
                      {.look = [&](QWidget& window) { press(window.findChildren<QLineEdit*>().at(2)); }},
                      {.window = u"Lower"_s, .look = release, .keys = u"{Enter}"_s},
                      {.window = u"Counters"_s, .keys = u"60"_s},
                      {.look = [&](QWidget& window) { press(window.findChild<QPushButton*>()); }},
                      {.window = u"Lower"_s, .look = release, .keys = u"{Enter}"_s},
                      {.window = u"Counters"_s, .keys = u"{Esc}"_s}};
    counters.form.run();
    EXPECT_EQ(counters.values, (Values{50, 2, 60, 4}));
    EXPECT_EQ(counters.cleared, 1);
}

} // namespace
