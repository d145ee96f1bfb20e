#include "platform/windows/form.h"

#include "platform/modal/modal.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "testing/fits.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QAbstractButton>
#include <QClipboard>
#include <QLabel>
#include <QLineEdit>
#include <QPointer>
#include <QScreen>
#include <QShortcut>
#include <QTest>
#include <QWindow>

#include <gtest/gtest.h>

using namespace windows;

namespace {

Value hundredths(qint64& number, int width)
{
    Value value = Value::ofWhole(number, width);
    value.decimals = 2;
    value.read = [&number] { return text::numberText(number, 2); };
    value.store = [&number](const Typed& typed) {
        number = typed.hundredths();
        return true;
    };
    return value;
}

QString focusText(const QWidget& window)
{
    const auto* field = qobject_cast<const QLineEdit*>(window.focusWidget());
    return field ? field->text() : u"no field"_s;
}

} // namespace

TEST(Form, FieldsAreTypedStoredAndLeft)
{
    QString name = u"Kasino Šćepanović"_s;
    qint64 ratio = 10;
    qint64 amount = -123450;
    QDate date(2024, 5, 31);
    QStringList order;
    Form form({.title = u"Ratio"_s, .cellsWide = 60, .cellsHigh = 9});
    form.add(Label{.at = cells(0.3, 2), .text = u"Counter ratio"_s, .font = u"14.Verdana Bold"_s});
    form.add(Label{.at = cells(2, 2), .text = u"Naziv"_s});
    form.add(Entry{.at = cells(2, 20, 30, 1), .value = Value::of(name, 30), .changed = [&] { order += u"name"_s; }});
    form.add(Label{.at = cells(3.1, 2), .text = u"Odnos"_s});
    form.add(Button{.at = cells(3.1, 32, 8, 1), .caption = u"..."_s, .action = [] {}}); // Enter passes it
    form.add(Entry{.at = cells(3.1, 20, 8, 1),
                   .value = Value::ofWhole(ratio, 4),
                   .picture = u"9999"_s,
                   .check =
                       [&](const Typed& typed) {
                           order += u"check %1, still %2"_s.arg(typed.whole()).arg(ratio);
                           return typed.whole() > 0;
                       },
                   .changed = [&] { order += u"stored %1"_s.arg(ratio); }});
    form.add(Label{.at = cells(4.2, 2), .text = u"Iznos"_s});
    form.add(Entry{.at = cells(4.2, 20, 14, 1), .value = hundredths(amount, 13)});
    form.add(Label{.at = cells(5.3, 2), .text = u"Datum"_s});
    form.add(Entry{.at = cells(5.3, 20, 12, 1), .value = Value::of(date)});
    form.add(Button{.at = cells(7, 2, 14, 1.5), .caption = u"Izlaz"_s, .keys = "Esc", .action = [&] { form.close(); }});

    WindowSteps steps{
        {.window = u"Ratio"_s, .picture = u"form-fields"_s, .keys = u"{Down}25{Enter}77,5{Down}01022023{Enter}"_s},
        {.look = [](QWidget& window) { EXPECT_TRUE(qobject_cast<QAbstractButton*>(window.focusWidget())); },
         .keys = u"{Esc}"_s},
    };
    form.run();
    EXPECT_EQ(name, u"Kasino Šćepanović"_s);
    EXPECT_EQ(ratio, 25);
    EXPECT_EQ(amount, 7750);
    EXPECT_EQ(date, QDate(2023, 2, 1));
    EXPECT_EQ(order, QStringList({u"check 25, still 10"_s, u"stored 25"_s})); // nothing ran for the name
}

TEST(Form, RefusedValueStopsEverythingUntilTheOldOneIsBack)
{
    qint64 month = 5;
    qint64 other = 7;
    int pressed = 0;
    Form form({.title = u"Month"_s, .cellsWide = 50, .cellsHigh = 5});
    form.add(Entry{.at = cells(1, 2, 6, 1), .value = Value::ofWhole(month, 2), .check = [](const Typed& typed) {
                       return typed.whole() >= 0;
                   }});
    form.add(Entry{.at = cells(1, 12, 6, 1), .value = Value::ofWhole(other, 2)});
    form.add(Button{.at = cells(3, 2, 10, 1.4), .caption = u"Do it"_s, .keys = "F5", .action = [&] { ++pressed; }});

    const auto stays = [&](QWidget& window) {
        EXPECT_EQ(focusText(window), u"-1"_s);
        EXPECT_EQ(month, 5);
        EXPECT_EQ(pressed, 0);
    };
    const auto clickOther = [&](QWidget& window) {
        auto* field = window.findChildren<QLineEdit*>().at(1);
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, field->mapTo(&window, QPoint(5, 5)));
        stays(window);
    };
    WindowSteps steps{
        {.window = u"Month"_s, .keys = u"-1{Enter}"_s},
        {.look = stays, .keys = u"{F5}{Esc}{Esc}"_s},
        {.look = stays, .click = u"Do it"_s},
        {.look = clickOther},
        {.look =
             [&](QWidget& window) {
                 window.close();
                 stays(window);
             },
         .keys = u"{Ctrl+Z}"_s},
        {.look = [](QWidget& window) { EXPECT_EQ(focusText(window), u"5"_s); }, .keys = u"8"_s, .click = u"Do it"_s},
        {.look = [&](QWidget&) { EXPECT_EQ(month, 8); }, .keys = u"{Esc}"_s},
    };
    form.run();
    EXPECT_EQ(pressed, 1);
}

// The window is telling its children that it is active again when a field takes the hint away.
TEST(Form, TheHintOfARefusedValueOutlivesTheMessageThatTakesItAway)
{
    qint64 month = 5, other = 7;
    Form form({.title = u"Month"_s, .cellsWide = 50, .cellsHigh = 5});
    form.add(Entry{.at = cells(1, 2, 10, 1), .value = Value::ofWhole(month, 2), .check = [](const Typed& typed) {
                       return typed.whole() >= 0;
                   }});
    form.add(Entry{.at = cells(1, 14, 6, 1), .value = Value::ofWhole(other, 2)});
    const auto activate = [](QWidget& window) {
        const QList<QLineEdit*> fields = window.findChildren<QLineEdit*>();
        fields.at(1)->setFocus(Qt::TabFocusReason);
        const QList<QLabel*> hints = window.findChildren<QLabel*>();
        ASSERT_EQ(hints.size(), 1);
        const QPointer<QLabel> hint = hints.front();
        QEvent activated(QEvent::WindowActivate);
        QCoreApplication::sendEvent(&window, &activated);
        EXPECT_EQ(fields.at(0)->text(), u"-1"_s) << "what was typed is still there to be corrected";
        fields.at(0)->setText(u"5"_s);
        QCoreApplication::sendEvent(&window, &activated);
        ASSERT_TRUE(hint);
        EXPECT_TRUE(hint->isHidden());
    };
    WindowSteps steps{{.window = u"Month"_s, .keys = u"-1{Enter}"_s}, {.look = activate, .keys = u"{Esc}"_s}};
    form.run();
}

TEST(Form, EveryWayOutStoresWhatIsTypedAndOnlyCancelDropsIt)
{
    for (const bool cancels : {false, true})
        for (const QString& wayOut : {u"Esc"_s, u"click"_s, u"close box"_s}) {
            QDate date(2024, 5, 31);
            Form form({.title = u"Date"_s, .cellsWide = 50, .cellsHigh = 5});
            form.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(date)});
            form.add(Button{.at = cells(3, 2, 10, 1.4),
                            .caption = u"Leave"_s,
                            .keys = "Esc",
                            .action = [&] { form.close(); },
                            .cancels = cancels});
            const auto leave = [&](QWidget& window) {
                if (wayOut == u"Esc")
                    keys(window, {Qt::Key_Escape});
                else if (wayOut == u"click")
                    QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, QPoint(50, 75));
                else
                    window.close();
            };
            // Cancel leaves also a value that would be refused.
            WindowSteps steps{{.window = u"Date"_s, .keys = cancels ? u"31022024"_s : u"01022023"_s},
                              {.window = u"Date"_s, .look = leave}};
            form.run();
            EXPECT_EQ(date, cancels ? QDate(2024, 5, 31) : QDate(2023, 2, 1)) << qPrintable(wayOut);
        }
}

TEST(Form, CtrlZBringsBackTheOldValue)
{
    QString text = u"ključ"_s;
    QDate date(2024, 5, 31);
    qint64 amount = 12345;
    Form form({.title = u"Old"_s, .cellsWide = 50, .cellsHigh = 5});
    form.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(text, 10)});
    form.add(Entry{.at = cells(2, 2, 20, 1), .value = Value::of(date)});
    form.add(Entry{.at = cells(3, 2, 20, 1), .value = hundredths(amount, 9)});
    WindowSteps steps{{.keys = u"brava{Ctrl+Z}{Enter}010220{Ctrl+Z}{Enter}7,5{Ctrl+Z}{Esc}"_s}};
    form.run();
    EXPECT_EQ(text, u"ključ"_s);
    EXPECT_EQ(date, QDate(2024, 5, 31));
    EXPECT_EQ(amount, 12345);
}

TEST(Form, DigitsNeverJoinTheOldNumberAndNoneIsDropped)
{
    ScriptedBoxes boxes;
    qint64 amount = 2500;
    Form form({.title = u"Amount"_s, .cellsWide = 50, .cellsHigh = 5});
    form.add(Entry{.at = cells(1, 2, 20, 1), .value = hundredths(amount, 13), .picture = u"999999.99"_s});
    form.add(Button{.keys = "F5", .action = [] {}}); // stores, and the focus stays

    const auto is = [&](qint64 expected) { return [&amount, expected](QWidget&) { EXPECT_EQ(amount, expected); }; };
    const auto click = [](QWidget& window) {
        auto* field = window.findChild<QLineEdit*>();
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton, {}, field->mapTo(&window, QPoint(5, 5)));
    };
    QGuiApplication::clipboard()->setText(u"18.000,50"_s);
    WindowSteps steps{
        {.window = u"Amount"_s, .look = click, .keys = u"75{F5}"_s},
        {.look = is(7500), .keys = u"17000{F5}"_s},
        {.look = is(1700000), .keys = u"25.000{F5}{F5}"_s},
        {.look = is(1700000), .keys = u"1.25.{F5}"_s},
        {.look = is(1700000), .keys = u"1234567{F5}"_s},
        {.look = is(1700000), .keys = u"{Ctrl+A}{Ctrl+V}{F5}"_s},
        {.look = is(1800050), .keys = u"25.000{Backspace}{F5}"_s},
        {.look = is(2500), .keys = u"{Home}{Right}1{F5}"_s},
        {.look = is(21500)},
        {.look = click},
        {.look = click, .keys = u"{Home}{Delete}{F5}"_s}, // the second one sets the cursor
        {.look = is(1500), .keys = u"{Esc}"_s},
    };
    form.run();
    EXPECT_GE(boxes.count(ScriptedBoxes::Shown::Tone), 4);
}

TEST(Form, KeysBelongToButtonsUnlessTheTextNeedsThem)
{
    QString text = u"old"_s;
    QString log;
    bool enabled = false;
    const auto log1 = [&log](const QString& what) { return [&log, what] { log += what + u' '; }; };
    Form form({.title = u"Keys"_s, .cellsWide = 50, .cellsHigh = 5});
    const Item field = form.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(text, 10)});
    const Item button =
        form.add(Button{.at = cells(3, 2, 10, 1.4), .caption = u"Tab & Enter"_s, .action = log1(u"pressed"_s)});
    form.add(Button{.keys = {"n", "Insert"}, .action = log1(u"new"_s)}); // without a size: only its keys
    form.add(Button{.keys = "Tab", .action = log1(u"tab"_s)});
    form.add(Button{.keys = "Space", .action = log1(u"space"_s)});
    form.add(Button{.keys = {"F2", "Alt+M", "Shift+F12"}, .action = log1(u"F2"_s)});
    form.add(Button{.keys = "F3", .enabled = [&] { return enabled; }, .action = log1(u"F3"_s)});
    form.add(Button{.keys = "F4", .action = [&] { form.focus(button); }});
    form.add(Button{.keys = "F6", .action = [&] { form.focus(field); }});

    WindowSteps steps{
        {.window = u"Keys"_s, .keys = u"nN {Alt+M}{Shift+F12}{F3}{F4}"_s}, // typed, but for the three
        {.look =
             [&](QWidget&) {
                 EXPECT_EQ(log, u"F2 F2 "_s);
                 EXPECT_EQ(text, u"nN"_s);
                 enabled = true;
                 log.clear();
             },
         .keys = u"nN{Insert}{Tab}{Space}{F3}{Enter}"_s},
        {.look =
             [&](QWidget&) {
                 EXPECT_EQ(log, u"new new new tab space F3 pressed "_s);
                 log.clear();
             },
         .keys = u"{F6}{Tab}"_s},
        {.look = [&](QWidget&) { EXPECT_EQ(log, u""_s); }, .keys = u"{Esc}"_s},
    };
    form.run();

    // The period dialogs give Tab to OK, also from within a date.
    Form period({.title = u"Period"_s, .cellsWide = 30, .cellsHigh = 3});
    period.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(text, 10)});
    period.add(Button{.keys = "Tab", .action = [&] { period.close(); }, .keysWhileEditing = true});
    WindowSteps ok{{.window = u"Period"_s, .keys = u"x{Tab}"_s}};
    period.run();
    EXPECT_EQ(text, u"x"_s);
}

TEST(Form, KeysOfACyrillicKeyboardWorkByTheirPlace)
{
    QString log;
    const auto note = [&log](const QString& what) { return [&log, what] { log += what + u' '; }; };
    auto* text = new QLineEdit;
    Form form({.title = u"Keys"_s, .cellsWide = 50, .cellsHigh = 5});
    form.add(cells(1, 2, 20, 1), text);
    const Item list = form.add(Button{.at = cells(3, 2, 10, 1.4), .caption = u"List"_s});
    form.add(Button{.keys = "n", .action = note(u"new"_s)});
    form.add(Button{.keys = "Alt+Z", .action = note(u"close"_s)});
    auto* shortcut = new QShortcut(QKeySequence(u"Ctrl+D"_s), text);
    QObject::connect(shortcut, &QShortcut::activated, note(u"Ctrl+D"_s));

    struct Stroke {
        char16_t letter;
        quint32 scanCode, virtualKey; // of X11 and of Windows
        Qt::KeyboardModifiers held = {};
    };
    const Stroke n{u'н', 57, 'N'}, altZ{u'з', 29, 'Z', Qt::AltModifier}, controlD{u'д', 40, 'D', Qt::ControlModifier};
    const auto press = [](QWidget& window, const Stroke& stroke) {
        for (const QEvent::Type type : {QEvent::ShortcutOverride, QEvent::KeyPress, QEvent::KeyRelease}) {
            QKeyEvent event(type, QChar(stroke.letter).toUpper().unicode(), stroke.held, stroke.scanCode,
                            stroke.virtualKey, 0, QString(QChar(stroke.letter)));
            QCoreApplication::sendEvent(window.windowHandle(), &event);
        }
    };
    const auto look = [&](QWidget& window) {
        for (const Stroke& stroke : {n, altZ, controlD})
            press(window, stroke);
        EXPECT_EQ(text->text(), u"н"_s);
        EXPECT_EQ(log, u"close Ctrl+D "_s);
        form.focus(list);
        press(window, n);
        EXPECT_EQ(log, u"close Ctrl+D new "_s);
    };
    WindowSteps steps{{.window = u"Keys"_s, .look = look, .keys = u"{Esc}"_s}};
    form.run();
}

TEST(Form, ThreeWindowsOnTopOfEachOther)
{
    QString first, second, third;
    QStringList closed;
    Form bottom({.title = u"Bottom"_s, .cellsWide = 60, .cellsHigh = 12});
    bottom.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(first, 20)});
    bottom.add(Button{.at = cells(3, 2, 14, 1.5), .caption = u"Middle..."_s, .keys = "F2", .action = [&] {
                          Form middle({.title = u"Middle"_s, .cellsWide = 50, .cellsHigh = 9});
                          middle.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(second, 20)});
                          middle.add(Button{.at = cells(3, 2, 14, 1.5), .caption = u"Top..."_s, .action = [&] {
                                                Form top({.title = u"Top"_s, .cellsWide = 40, .cellsHigh = 6});
                                                top.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(third, 20)});
                                                top.add(Button{.at = cells(3, 2, 14, 1.5),
                                                               .caption = u"Exit"_s,
                                                               .picture = u"b_end"_s,
                                                               .action = [&] { top.close(); }});
                                                EXPECT_EQ(Form::top(), middle.window());
                                                top.run();
                                                closed += u"top"_s;
                                            }});
                          middle.run();
                          closed += u"middle"_s;
                      }});

    const auto lowerWindows = [&](QWidget& top) {
        // Keys and clicks that still arrive at a window below: the text goes on top, everything else does nothing.
        QWindow* below = bottom.window()->windowHandle();
        QTest::sendKeyEvent(QTest::Click, below, Qt::Key_B, u"b"_s, Qt::NoModifier);
        QTest::keyClick(below, Qt::Key_F2);
        QTest::mouseClick(below, Qt::LeftButton, {}, QPoint(30, 70));
        bottom.window()->close();
        EXPECT_EQ(Form::top(), &top);
        EXPECT_EQ(focusText(top), u"ab"_s);
    };
    WindowSteps steps{
        {.window = u"Bottom"_s, .keys = u"1{F2}2"_s}, // the 2 already goes into the new window
        {.window = u"Middle"_s,
         .look = [](QWidget& window) { EXPECT_EQ(focusText(window), u"2"_s); },
         .click = u"Top..."_s},
        {.window = u"Top"_s, .picture = u"form-on-top"_s, .keys = u"a"_s},
        {.window = u"Top"_s, .look = lowerWindows, .click = u"Exit"_s},
        {.window = u"Middle"_s, .keys = u"{Esc}"_s},
        {.window = u"Bottom"_s, .click = u"Middle..."_s},
        {.window = u"Middle"_s, .keys = u"{Esc}{Esc}"_s},
    };
    bottom.run();
    EXPECT_EQ(first, u"1"_s);
    EXPECT_EQ(second, u"2"_s);
    EXPECT_EQ(third, u"ab"_s);
    EXPECT_EQ(closed, QStringList({u"top"_s, u"middle"_s, u"middle"_s}));
    EXPECT_EQ(bottom.window(), nullptr);
}

TEST(Form, HeldKeyActsOnce)
{
    int added = 0;
    Form below({.title = u"Below"_s, .cellsWide = 40, .cellsHigh = 5});
    below.add(Button{.at = cells(1, 2, 14, 1.5), .caption = u"Open"_s, .action = [] {
                         Form top({.title = u"Held"_s, .cellsWide = 30, .cellsHigh = 3});
                         top.run();
                     }});
    below.add(Button{.keys = "Insert", .action = [&] { ++added; }});
    const auto repeat = [](Qt::Key key) {
        return [key](QWidget& window) {
            QKeyEvent again(QEvent::KeyPress, key, Qt::NoModifier, {}, true);
            QCoreApplication::sendEvent(window.focusWidget(), &again);
            EXPECT_TRUE(window.isVisible());
        };
    };
    WindowSteps steps{{.window = u"Below"_s, .click = u"Open"_s},
                      {.window = u"Held"_s, .keys = u"{Esc}"_s},
                      {.window = u"Below"_s, .look = repeat(Qt::Key_Escape), .keys = u"{Insert}"_s},
                      {.window = u"Below"_s, .look = repeat(Qt::Key_Insert), .keys = u"{Esc}"_s}};
    below.run();
    EXPECT_EQ(added, 1);
}

TEST(Form, AToolbarButtonActsOnceOnADoubleClickAndOnAHeldKeyThatIsNotMarkedAsOne)
{
    int added = 0;
    Form form({.title = u"List"_s, .cellsWide = 40, .cellsHigh = 5});
    form.add(Toolbar{.at = cells(1, 2, 14, 2),
                     .buttonWidth = 14,
                     .buttons = {{.caption = u"New"_s, .keys = "Insert", .action = [&] { ++added; }}}});
    const auto look = [&](QWidget& window) {
        const auto* button = window.findChild<QAbstractButton*>();
        QTest::mouseDClick(window.windowHandle(), Qt::LeftButton, {}, button->mapTo(&window, button->rect().center()));
        EXPECT_EQ(added, 1);

        const auto stroke = [&](quint64 down, quint64 up) {
            for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
                QKeyEvent event(type, Qt::Key_Insert, Qt::NoModifier, 118, 0, 0);
                event.setTimestamp(type == QEvent::KeyPress ? down : up);
                QCoreApplication::sendEvent(window.windowHandle(), &event);
            }
        };
        stroke(1000, 1660);
        stroke(1660, 1700);
        stroke(1700, 1720);
        EXPECT_EQ(added, 2);
        stroke(1800, 1850);
        EXPECT_EQ(added, 3);
    };
    WindowSteps steps{{.window = u"List"_s, .look = look, .keys = u"{Esc}"_s}};
    form.run();
}

TEST(Form, DoubleClickClosesOneWindowOnly)
{
    int pressed = 0;
    Form below({.title = u"Below"_s, .width = 300, .height = 100});
    below.add(Button{.at = pixels(0, 0, 300, 100), .caption = u"Delete"_s, .action = [&] { ++pressed; }});
    below.add(Button{.keys = "F2", .action = [] {
                         Form top({.title = u"Message"_s, .width = 300, .height = 100});
                         top.add(
                             Button{.at = pixels(0, 0, 300, 100), .caption = u"OK"_s, .action = [&] { top.close(); }});
                         top.run();
                     }});
    const auto click = [](QWidget& window, quint64 when) {
        const QPointF at(150, 50);
        for (const QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
            const bool down = type == QEvent::MouseButtonPress;
            QMouseEvent event(type, at, at, QPointF(500, 400), Qt::LeftButton, down ? Qt::LeftButton : Qt::NoButton,
                              {});
            event.setTimestamp(when);
            QCoreApplication::sendEvent(window.windowHandle(), &event);
        }
    };
    WindowSteps steps{
        {.window = u"Below"_s, .keys = u"{F2}"_s},
        {.window = u"Message"_s, .look = [&](QWidget& window) { click(window, 10000); }},
        {.window = u"Below"_s,
         .look =
             [&](QWidget& window) {
                 click(window, 10150);
                 EXPECT_EQ(pressed, 0);
             },
         .click = u"Delete"_s},
        {.window = u"Below"_s, .keys = u"{Esc}"_s},
    };
    below.run();
    EXPECT_EQ(pressed, 1);
}

TEST(Form, KeysAndClicksDuringWorkAreDropped)
{
    QString first, second;
    int saved = 0;
    Form form({.title = u"Work"_s, .cellsWide = 40, .cellsHigh = 5});
    form.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(first, 20)});
    const Item next = form.add(Entry{.at = cells(2, 2, 20, 1), .value = Value::of(second, 20)});
    form.add(Button{.at = cells(3.2, 2, 14, 1.4), .caption = u"Save"_s, .keys = "F2", .action = [&] {
                        ++saved;
                        const InputPause pause; // a wait window is open and paints now and then
                        QWindow* window = form.window()->windowHandle();
                        for (const QChar key : u"abc"_s)
                            QTest::sendKeyEvent(QTest::Click, window, Qt::Key(key.toUpper().unicode()), QString(key),
                                                Qt::NoModifier);
                        QTest::mouseClick(window, Qt::LeftButton, {}, QPoint(60, 75));
                        QCoreApplication::processEvents();
                        form.focus(next);
                    }});
    WindowSteps steps{{.window = u"Work"_s, .keys = u"1{F2}"_s}, {.window = u"Work"_s, .keys = u"d{Enter}{Esc}"_s}};
    form.run();
    EXPECT_EQ(first, u"1"_s);
    EXPECT_EQ(second, u"d"_s);
    EXPECT_EQ(saved, 1);
}

// The message comes while the first field is being stored, and who types fast is ahead of the window that closes.
TEST(Form, KeysRightBehindTheOneThatClosesAWindowGoIntoTheNextField)
{
    QString first, second;
    bool handedOver = false; // else nobody has the focus for a moment, and the system drops what is typed
    Form form({.title = u"Fields"_s, .cellsWide = 40, .cellsHigh = 5});
    const auto tell = [&](const Typed&) {
        Form message({.title = u"Message"_s, .cellsWide = 30, .cellsHigh = 3});
        message.run();
        return true;
    };
    form.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(first, 20), .check = tell});
    form.add(Entry{.at = cells(2, 2, 20, 1), .value = Value::of(second, 20)});
    const auto close = [&](QWidget& window) {
        const auto watch = QObject::connect(qApp, &QGuiApplication::focusWindowChanged, &window,
                                            [&](const QWindow* next) { handedOver = next && window.isVisible(); });
        keys(window, {Qt::Key_Escape, Qt::Key_3, Qt::Key_4});
        QObject::disconnect(watch);
        EXPECT_TRUE(handedOver);
    };
    WindowSteps steps{{.window = u"Fields"_s, .keys = u"12{Enter}"_s},
                      {.window = u"Message"_s, .look = close},
                      {.window = u"Fields"_s, .keys = u"5{Enter}{Esc}"_s}};
    form.run();
    EXPECT_EQ(first, u"12"_s);
    EXPECT_EQ(second, u"345"_s);
}

// The ended one is still on the screen then, and may be deleted before the next one ends.
TEST(Form, NoWindowBelongsToOneThatHasEnded)
{
    for (const QString& title : {u"First"_s, u"Second"_s}) {
        Form form({.title = title, .cellsWide = 30, .cellsHigh = 3});
        const auto isFree = [](QWidget& window) { EXPECT_EQ(window.windowHandle()->transientParent(), nullptr); };
        WindowSteps steps{{.window = title, .look = isFree, .keys = u"{Esc}"_s}};
        form.run();
    }
}

TEST(Form, AltAndALetterThatNoButtonHasChangesNoField)
{
    QString text = u"kept"_s;
    Form form({.title = u"Text"_s, .cellsWide = 40, .cellsHigh = 5});
    form.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(text, 20)});
    const auto press = [](QWidget& window) {
        QTest::sendKeyEvent(QTest::Click, window.windowHandle(), Qt::Key_X, u"x"_s, Qt::AltModifier);
    };
    WindowSteps steps{{.window = u"Text"_s, .look = press, .keys = u"{Enter}{Esc}"_s}};
    form.run();
    EXPECT_EQ(text, u"kept"_s);
}

// Between the two windows the system gives the focus back for a moment.
TEST(Form, TheOldNumberStaysMarkedBehindOneWindowAfterTheOther)
{
    qint64 number = 12;
    Form form({.title = u"Number"_s, .cellsWide = 40, .cellsHigh = 5});
    form.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::ofWhole(number, 6)});
    form.add(Button{.keys = "F2", .action = [] {
                        Form message({.title = u"Message"_s, .cellsWide = 30, .cellsHigh = 3});
                        message.run();
                    }});
    const auto activate = [&](QWidget&) {
        QEvent event(QEvent::WindowActivate);
        QCoreApplication::sendEvent(form.window()->focusWidget(), &event);
    };
    WindowSteps steps{{.window = u"Number"_s, .keys = u"{F2}"_s},
                      {.window = u"Message"_s, .look = activate, .keys = u"{Esc}"_s},
                      {.window = u"Number"_s, .keys = u"3{Enter}{Esc}"_s}};
    form.run();
    EXPECT_EQ(number, 3);
}

TEST(Form, EndOfTheSessionClosesEveryWindowFromTheTop)
{
    QStringList closed;
    QString typed;
    Form outer({.title = u"Outer"_s, .cellsWide = 40, .cellsHigh = 5, .mayClose = [&] {
                    closed += u"asked"_s;
                    return true;
                }});
    outer.add(Button{.keys = "F2", .action = [&] {
                         Form inner({.title = u"Inner"_s, .cellsWide = 30, .cellsHigh = 3});
                         inner.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(typed, 20)});
                         inner.run();
                         closed += u"inner"_s;
                         // What the action does after its window: another window, which is closed in its turn.
                         Form next({.title = u"Next"_s, .cellsWide = 30, .cellsHigh = 3});
                         next.run();
                         closed += u"next"_s;
                     }});
    WindowSteps steps{{.window = u"Outer"_s, .keys = u"{F2}"_s},
                      {.window = u"Inner"_s, .keys = u"abc"_s},
                      {.window = u"Inner"_s, .look = [](QWidget&) {
                           QEvent quit(QEvent::Quit); // as the system sends it
                           QCoreApplication::sendEvent(qApp, &quit);
                       }}};
    outer.run();
    closed += u"outer"_s;
    EXPECT_EQ(closed, QStringList({u"inner"_s, u"next"_s, u"asked"_s, u"outer"_s}));
    EXPECT_EQ(typed, u"abc"_s);
}

TEST(Form, ErrorsEndInABoxAndTheWindowLivesOn)
{
    ScriptedBoxes boxes;
    boxes.expect(u"disk on fire"_s);
    boxes.expect(u"no such rule"_s);
    int after = 0;
    bool broken = false;
    Form form({.title = u"Errors"_s, .cellsWide = 40, .cellsHigh = 5});
    form.add(Label{.at = cells(1, 2), .text = [&]() -> QString {
                       if (broken)
                           throw std::runtime_error("no such rule");
                       return u"fine"_s;
                   }});
    form.add(Button{.keys = "F2", .action = [] { throw std::runtime_error("disk on fire"); }});
    form.add(Button{.keys = "F3", .action = [&] { ++after; }});
    form.add(Button{.keys = "F4", .action = [&] {
                        broken = true;
                        form.refresh();
                    }});
    WindowSteps steps{{.window = u"Errors"_s, .keys = u"{F2}{F3}{F4}{F3}{Esc}"_s}};
    form.run();
    EXPECT_EQ(after, 2);
}

TEST(Form, ItemsFollowTheirRulesAndTheWindow)
{
    QString title = u"One"_s;
    QString text = u"Short"_s;
    qint64 number = 1;
    bool hidden = false;
    Form form({.title = [&] { return title; }, .cellsWide = 60, .cellsHigh = 8});
    const Item label =
        form.add(Label{.at = cells(-0.5, 2), .text = [&] { return text; }, .hidden = [&] { return hidden; }});
    form.add(Entry{.at = cells(2, 30, 10, 1), .value = Value::ofWhole(number, 6)});
    form.add(Entry{.at = cells(2, 42, 10, 1), .value = Value::ofWhole(number, 6)});
    form.refresh(); // before the window exists
    form.refresh(label);

    QRect before;
    const auto grow = [&](QWidget& window) {
        QWidget* field = window.focusWidget();
        before = field->geometry();
        title = u"Two"_s;
        text = u"A text that grew much too long for the room that is left before the entry field beside it"_s;
        number = 22;
        form.refresh();
        EXPECT_EQ(focusText(window), u"33"_s); // what is being typed stays
        EXPECT_EQ(window.findChildren<QLineEdit*>().at(1)->text(), u"22"_s);
        window.resize(window.size() * 2);
        EXPECT_EQ(window.focusWidget(), field);
        EXPECT_NEAR(field->x(), before.x() * 2, 2);
        EXPECT_NEAR(field->width(), before.width() * 2, 2);
        window.resize(10, 10);
        EXPECT_GE(window.width(), 300); // below that nobody could read it
        window.resize(420, 170);
    };
    WindowSteps steps{{.window = u"One"_s, .keys = u"33"_s},
                      {.window = u"One"_s, .look = grow},
                      {.window = u"Two"_s, .picture = u"form-long-label"_s, .keys = u"{Ctrl+Z}{Esc}"_s}};
    form.run();
    EXPECT_EQ(number, 22);
}

TEST(Form, ButtonWhoseRuleHasChangedTakesNoClick)
{
    int deleted = 0;
    Form form({.title = u"Rows"_s, .cellsWide = 40, .cellsHigh = 6});
    form.add(Button{.at = cells(1, 2, 14, 1.5),
                    .caption = u"Delete"_s,
                    .enabled = [&] { return deleted == 0; },
                    .action = [&] { ++deleted; }});
    WindowSteps steps{{.window = u"Rows"_s, .click = u"Delete"_s},
                      {.window = u"Rows"_s, .click = u"Delete"_s},
                      {.window = u"Rows"_s, .keys = u"{Esc}"_s}};
    form.run();
    EXPECT_EQ(deleted, 1);
}

TEST(Form, OutlivesTheWindowThatItOpenedOver)
{
    auto below = std::make_unique<QWidget>();
    below->show();
    below->activateWindow();
    QCoreApplication::processEvents();
    Form form({.title = u"Rebuilt"_s, .cellsWide = 40, .cellsHigh = 6});
    const auto rebuild = [&](QWidget& window) {
        EXPECT_EQ(window.windowHandle()->transientParent(), below->windowHandle());
        below.reset();
    };
    WindowSteps steps{{.window = u"Rebuilt"_s, .look = rebuild, .keys = u"{Esc}"_s}};
    form.run();
}

TEST(Form, MaximizedFormFillsTheScreen)
{
    qint64 number = 1;
    Form form({.title = u"Large"_s, .cellsWide = 50, .cellsHigh = 10, .maximized = true});
    form.add(Entry{.at = cells(8, 40, 10, 1), .value = Value::ofWhole(number, 6)});
    WindowSteps steps{{.window = u"Large"_s,
                       .look =
                           [](QWidget& window) {
                               EXPECT_GT(window.width(), window.screen()->availableSize().width() - 10);
                               EXPECT_GT(window.focusWidget()->x(), window.width() * 0.79);
                           },
                       .keys = u"{Esc}"_s}};
    form.run();
}

TEST(Form, LockedFormTakesNoChange)
{
    QString text = u"kept"_s;
    int pressed = 0;
    Form form({.title = u"History"_s, .cellsWide = 40, .cellsHigh = 5, .locked = true});
    form.add(Entry{.at = cells(1, 2, 20, 1), .value = Value::of(text, 20)});
    form.add(Button{.at = cells(3, 2, 14, 1.4), .caption = u"Print"_s, .keys = "p", .action = [&] { ++pressed; }});
    const auto intoField = [](QWidget& window) { window.findChild<QLineEdit*>()->setFocus(); };
    WindowSteps steps{{.window = u"History"_s, .look = intoField, .keys = u"xp{Enter}"_s},
                      {.window = u"History"_s, .keys = u"{Esc}"_s}};
    form.run();
    EXPECT_EQ(text, u"kept"_s);
    EXPECT_EQ(pressed, 1);
}

TEST(Fits, FindsWhatCannotBeRead)
{
    Form form({.title = u"Faulty"_s, .cellsWide = 40, .cellsHigh = 6});
    form.add(Label{.at = cells(1, 2, 5, 1), .text = u"Much longer than its place"_s});
    form.add(Button{.at = cells(3, 2, 14, 1.4), .caption = u"Under"_s, .action = [] {}});
    form.add(Button{.at = cells(3.5, 10, 14, 1.4), .caption = u"Over"_s, .action = [] {}});
    QString found;
    WindowSteps steps{{.window = u"Faulty"_s,
                       .look = [&](QWidget& window) { found = QString::fromUtf8(fitsAndReads(window).message()); },
                       .keys = u"{Esc}"_s}};
    form.run();
    EXPECT_TRUE(found.contains(u"\"Much longer than its place\" is"_s)) << qPrintable(found);
    EXPECT_TRUE(found.contains(u"\"Under\" overlaps \"Over\""_s)) << qPrintable(found);
}
