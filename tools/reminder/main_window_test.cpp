#include "tools/reminder/main_window.h"

#include "platform/text/clock.h"
#include "testing/fits.h"
#include "testing/picture.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"
#include "testing/window_steps.h"
#include "tools/reminder/autostart.h"

#include <QApplication>
#include <QDialog>
#include <QDir>
#include <QMenu>
#include <QScrollBar>
#include <QTest>
#include <QTimer>

#include <gtest/gtest.h>

using namespace reminder;

namespace {

class Reminder : public testing::Test {
protected:
    Reminder()
    {
        QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedKingdom));
        // The tester's own calendar is not to be found, and what starts at his login stays.
        qputenv("XDG_RUNTIME_DIR", folder.path().toUtf8());
        qputenv("XDG_CONFIG_HOME", folder.path().toUtf8());
    }

    bool start(const QByteArray& list, const CommandLine& commandLine = {})
    {
        folder.write(listFile, list);
        window.emplace(desk::Folders{folder.path(), folder.path()}, commandLine);
        return window->start();
    }
    void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {})
    {
        window->activateWindow();
        ASSERT_TRUE(QTest::qWaitForWindowActive(&*window));
        keys(*window, {key}, modifiers);
    }
    bool clickAutoStart() // true = it was ticked
    {
        bool wasTicked = false;
        QTimer choose;
        choose.callOnTimeout([&] {
            if (auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget())) {
                wasTicked = menu->actions().last()->isChecked();
                menu->setActiveAction(menu->actions().last());
                QTest::keyClick(menu, Qt::Key_Return);
            }
        });
        choose.start();
        press(Qt::Key_F10);
        return wasTicked;
    }
    std::string rows() const
    {
        QStringList texts;
        for (const Occurrence& row : window->list().rows())
            texts += row.text();
        return texts.join(u',').toStdString();
    }
    int soundsAt(QDate day, QTime time)
    {
        const int before = boxes.count(ScriptedBoxes::Shown::Sound);
        clock.set({day, time});
        window->tick();
        window->tick();
        return boxes.count(ScriptedBoxes::Shown::Sound) - before;
    }

    const TemporaryFolder folder;
    const QString listFile = u"Reminder.lst"_s;
    text::TestClock clock{QDateTime({2027, 3, 10}, {23, 59, 50})};
    ScriptedBoxes boxes;
    std::optional<MainWindow> window;
};

TEST_F(Reminder, TheAlarmSoundsOnceOnEachNewDayAndAfterSleep)
{
    ASSERT_TRUE(start("2027.03.11;0; ;silent;0\r\n2027.03.20;0; ;licence;1;;5\r\n"));
    window->showMinimized();
    EXPECT_EQ(soundsAt({2027, 3, 10}, {23, 59, 59}), 0);
    EXPECT_TRUE(window->isAway());
    EXPECT_EQ(soundsAt({2027, 3, 11}, {0, 0, 0}), 0);
    EXPECT_FALSE(window->isAway());
    EXPECT_EQ(soundsAt({2027, 3, 16}, {8, 0, 0}), 1);
    EXPECT_EQ(soundsAt({2027, 3, 16}, {8, 0, 20}), 0);
    EXPECT_EQ(soundsAt({2027, 3, 16}, {14, 0, 0}), 1);
}

TEST_F(Reminder, TheCheckAtLoginShowsOnlyAlertsOrNothing)
{
    const QByteArray later = "2027.03.11;0; ;tomorrow\r\n";
    EXPECT_FALSE(start(later, {.isCheck = true}));
    EXPECT_FALSE(window->isVisible() || folder.has(u"Reminder.ini"_s));
    ASSERT_TRUE(start(later + "2027.03.10;0; ;today\r\n", {.isCheck = true}));
    EXPECT_EQ(rows(), "today");
    EXPECT_EQ(boxes.count(ScriptedBoxes::Shown::Sound), 1);

    folder.write(u"Reminder.ini"_s, "[Main]\nSysTray=1\n");
    ASSERT_TRUE(start(later, {.isCheck = true})) << "the panel, and its tray, may start later";
    EXPECT_FALSE(window->isVisible());
    soundsAt({2027, 3, 11}, {0, 0});
    EXPECT_TRUE(window->isVisible());
}

TEST_F(Reminder, TheMenuMakesItStartAtLoginAndTakesThatBack)
{
    ASSERT_TRUE(start({}));
    EXPECT_FALSE(clickAutoStart());
    const QByteArray entry = folder.read(u"autostart/Reminder.desktop"_s);
    EXPECT_TRUE(entry.contains("Path=" + folder.path().toUtf8() + '\n')) << entry.toStdString();
    EXPECT_TRUE(clickAutoStart());
    EXPECT_FALSE(startsAtLogin());
}

TEST_F(Reminder, AddCheckFindAndDelete)
{
    folder.write(u"Reminder.ini"_s, "[Main]\nreminderlist=export.txt\n");
    ASSERT_TRUE(start("2027.03.01;0; ;Plomba\r\n2027.03.10;0; ;Porez;1;;;;;open porez.pdf;P\r\n"));
    {
        boxes.expect(u"How about some text?"_s);
        const WindowSteps steps{{.window = " ",
                                 .picture = "reminder-edit",
                                 .keys = "{Enter}Licenca; $n{Tab}{Tab}{Tab}1{Tab}{Down}{Tab}{Space}{Tab}{End}"
                                         "{Tab}{Down}{Tab}30{Enter}"}};
        press(Qt::Key_Insert);
    }
    EXPECT_TRUE(folder.read(listFile).endsWith("2027.03.11;1;M;Licenca, $n;1;;30;1;5;\r\n"))
        << folder.read(listFile).constData();
    EXPECT_EQ(window->list().selectedRow(), 2);
    savePicture(*window, u"reminder"_s);
    EXPECT_TRUE(fitsAndReads(*window));

    press(Qt::Key_Home);
    {
        boxes.expect(u"Date has passed"_s);
        const WindowSteps steps{{.window = " ", .keys = "x{Enter}{Esc}"}};
        press(Qt::Key_Return);
    }
    press(Qt::Key_Space);
    EXPECT_TRUE(folder.read(listFile).startsWith("2027.03.01;0; ;Plomba;1;2027.03.01;"));
    press(Qt::Key_F2);
    EXPECT_EQ(rows(), "Porez,Licenca, 0");

    press(Qt::Key_F, Qt::ControlModifier);
    QWidget& find = *window->findChild<QDialog*>();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&find));
    typeText(find, u"PORE"_s);
    keys(find, {Qt::Key_Return});
    boxes.expect(u"Delete Reminder?"_s);
    press(Qt::Key_Delete);
    EXPECT_EQ(rows(), "Licenca, 0");
    EXPECT_FALSE(folder.read(listFile).contains("Porez"));
    folder.write(u"Reminder.ini"_s, "[Main]\nreminderlist=export.txt\n[Launch]\nedit=typed meanwhile\n");
    window->close();
    EXPECT_TRUE(folder.read(u"Reminder.ini"_s).contains("edit=typed meanwhile"));
    EXPECT_EQ(folder.read(u"export.txt"_s), "Tue;30/03/2027;20;Licenca, 0;\r\n");
}

TEST_F(Reminder, CtrlCInAnEmptyListCopiesNothing)
{
    ASSERT_TRUE(start(""));
    press(Qt::Key_C, Qt::ControlModifier);
    EXPECT_EQ(rows(), "");
}

TEST_F(Reminder, ACommandBringsItsReminderIntoSight)
{
    ASSERT_TRUE(start(QByteArray("2027.03.11;0; ;one of many\r\n").repeated(100)));
    press(Qt::Key_Home);
    QScrollBar& bar = *window->list().verticalScrollBar();
    bar.setValue(bar.maximum());
    boxes.expect(u"Delete Reminder?"_s, 2, [&bar] { EXPECT_EQ(bar.value(), 0); });
    press(Qt::Key_Delete);
}

TEST_F(Reminder, ANewDayWhileTheQuestionIsOpenLetsNoOtherReminderBeDeleted)
{
    ASSERT_TRUE(start("2027.03.11;0; ;first\r\n2027.03.20;0; ;second\r\n"));
    press(Qt::Key_End);
    boxes.expect(u"Delete Reminder?"_s, 1, [this] { soundsAt({2027, 3, 11}, {0, 0}); });
    press(Qt::Key_Delete);
    EXPECT_EQ(rows(), "first");
}

TEST_F(Reminder, WhatIsDoneStaysDoneWhenItsReminderIsEdited)
{
    ASSERT_TRUE(start("2027.03.20;1;M;Porez;1;2027.03.20;30\r\n"));
    press(Qt::Key_Home);
    const WindowSteps steps{{.window = " ", .keys = " 500{Enter}"}}; // goes on behind the text
    press(Qt::Key_Return);
    EXPECT_EQ(folder.read(listFile), "2027.03.20;1;M;Porez 500;1;2027.03.20;30;;;\r\n");
}

TEST_F(Reminder, ADateIsStoredAsTypedOrRefused)
{
    ASSERT_TRUE(start({}));
    boxes.expect(u"no such date"_s);
    const WindowSteps steps{{.window = " ", .keys = "Licenca{Tab}{Tab}31/02/2028{Enter}29/02/28{Enter}"}};
    press(Qt::Key_Insert);
    EXPECT_EQ(folder.read(listFile), "2028.02.29;0; ;Licenca;1;;;;;\r\n");
}

TEST_F(Reminder, AListThatCannotBeWrittenIsReportedOnceAndWrittenLater)
{
    ASSERT_TRUE(start("2027.03.11;0; ;Plomba\r\n"));
    ASSERT_TRUE(QFile::remove(folder / listFile) && QDir().mkdir(folder / listFile));
    boxes.expect(listFile);
    for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Space, Qt::Key_Space, Qt::Key_Space})
        press(key);
    ASSERT_TRUE(QDir().rmdir(folder / listFile));
    press(Qt::Key_Escape);
    EXPECT_EQ(folder.read(listFile), "2027.03.11;0; ;Plomba;1;2027.03.11;;;;\r\n");
}

TEST_F(Reminder, TheBuiltInCalendarStandsInForOneThatDoesNotStart)
{
    folder.write(u"Reminder.ini"_s, "[Main]\nCalendarPath=missing\nBGcolor=$C0F0FF\n[Calendar]\nWeekNumbers=1\n");
    ASSERT_TRUE(start("2027.04.01;0; ;a\r\n2027.04.20;0; ;b\r\n"));
    press(Qt::Key_Down);
    press(Qt::Key_F4);
    QCoreApplication::processEvents();
    auto* calendar = dynamic_cast<CalendarWindow*>(QApplication::activeWindow());
    ASSERT_TRUE(calendar);
    keys(*calendar, {Qt::Key_Right});
    EXPECT_EQ(window->list().selectedRow(), 1);
    EXPECT_EQ(calendar->months().selected(), QDate(2027, 4, 2));
    savePicture(*calendar, u"reminder-calendar"_s);
    press(Qt::Key_Escape);
    EXPECT_TRUE(window->isVisible() && !calendar->isVisible());
}

} // namespace
