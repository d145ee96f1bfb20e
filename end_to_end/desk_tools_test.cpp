// The reminder and the calendar as installed programs under a window manager.
#include "platform/text/literals.h"
#include "testing/desktop.h"

#include <QDateTime>

#ifdef Q_OS_LINUX
namespace {

const QString reminderWindow = u"Memorant "_s, calendarWindow = u"Calendar "_s;

class DeskTools : public testing::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(installSuite(suite.path()));
        desktop.setVariable(u"TZ"_s, u"UTC"_s);
    }

    QByteArray inDays(int days) const
    {
        return QDateTime::currentDateTimeUtc().date().addDays(days).toString(u"yyyy.MM.dd").toLatin1();
    }
    bool comesInto(const QString& file, const QByteArray& part) const
    {
        return waitUntil([&] { return data.read(file).contains(part); });
    }

    const TemporaryFolder suite;
    const QString reminderFile = suite / u"EXTRA/TOOLBAR/Reminder"_s,
                  calendarFile = suite / u"EXTRA/TOOLBAR/Calendar"_s;
    Desktop desktop;
    const TemporaryFolder& data = desktop.home(); // where the programs start
};

TEST_F(DeskTools, TheMainProgramStartsThemAndASecondStartBringsTheFirstToTheFront)
{
    const QString mainWindow = u"S O L V A R"_s;
    desktop.start(suite / u"VODEVAD"_s);
    ASSERT_TRUE(desktop.waitForFocus(u"Stop"_s)); // the first start tells that it makes a database
    desktop.keys(u"Return"_s);
    for (const auto& [key, title] : {std::pair{u"F2"_s, calendarWindow}, {u"F3"_s, reminderWindow}})
        for (int start = 1; start <= 3; ++start) {
            if (start == 3)
                desktop.minimize(title);
            ASSERT_TRUE(desktop.activate(mainWindow));
            desktop.keys(key);
            ASSERT_TRUE(desktop.waitForFocus(title)) << "start " << start;
            EXPECT_EQ(desktop.windows(title).size(), 1);
        }
    desktop.keys(u"Escape"_s);
    EXPECT_TRUE(waitUntil([&] { return suite.has(u"Reminder.ini"_s); }));
}

TEST_F(DeskTools, TheyAreLinkedAndEndTogether)
{
    data.write(u"Reminder.lst"_s, inDays(40) + ";0; ;Licenca\r\n" + inDays(41) + ";0; ;Plomba\r\n");
    data.write(u"Calendar.ini"_s, "[Calendar]\nFormat1.0=yyyy.MM.dd\nCloseWhenCopy=0\nwinX=1000\n");
    QProcess& calendar = desktop.start(calendarFile);
    ASSERT_TRUE(desktop.waitForFocus(calendarWindow));
    QProcess& reminder = desktop.start(reminderFile);

    // The window may come before its list.
    EXPECT_TRUE(waitUntil([&] {
        must(desktop.activate(reminderWindow));
        desktop.keys(u"Home F4"_s);
        must(desktop.press(calendarWindow, u"alt+1"_s));
        return desktop.clipboard().toLatin1() == inDays(40);
    }));
    desktop.keys(u"Right F4"_s);
    ASSERT_TRUE(desktop.waitForFocus(reminderWindow));
    desktop.keys(u"space"_s); // checks the row that the calendar has picked
    EXPECT_TRUE(comesInto(u"Reminder.lst"_s, "Plomba;1;" + inDays(41)));
    desktop.savePicture(u"desk-tools-linked"_s);

    desktop.keys(u"alt+F4"_s);
    EXPECT_TRUE(endsWell(reminder));
    EXPECT_TRUE(desktop.waitForNoWindow(calendarWindow));
    EXPECT_TRUE(data.read(u"Reminder.ini"_s).contains("CalendarPath=" + calendarFile.toUtf8()));

    // The calendar stays only for its copied date, and is in nobody's way: the reminder starts one of its own.
    EXPECT_EQ(desktop.clipboard().toLatin1(), inDays(40));
    desktop.start(reminderFile);
    ASSERT_TRUE(desktop.waitForFocus(calendarWindow));
    desktop.keys(u"alt+2"_s);
    EXPECT_TRUE(endsWell(calendar));
}

TEST_F(DeskTools, TheyLiveInTheTrayAndComeBackWhenItIsGone)
{
    data.write(u"Reminder.ini"_s, "[Main]\nSysTray=1\n");
    data.write(u"Calendar.ini"_s, "[Calendar]\nSystemTray=1\n");
    for (const auto& [file, title] : {std::pair{reminderFile, reminderWindow}, {calendarFile, calendarWindow}}) {
        QProcess& tray = desktop.startTray();
        QProcess& tool = desktop.start(file);
        ASSERT_TRUE(desktop.waitForFocus(title));
        desktop.keys(u"Escape"_s);
        ASSERT_TRUE(desktop.waitForNoWindow(title));
        desktop.clickTrayIcon();
        ASSERT_TRUE(desktop.waitForFocus(title));
        desktop.savePicture(u"desk-tools-tray"_s);
        desktop.keys(u"Escape"_s);
        ASSERT_TRUE(desktop.waitForNoWindow(title));
        tray.kill();
        ASSERT_TRUE(desktop.waitForWindow(title));
        tool.terminate();
        EXPECT_TRUE(endsWell(tool));

        QProcess& withoutTray = desktop.start(file);
        ASSERT_TRUE(desktop.waitForFocus(title));
        desktop.keys(u"Escape"_s);
        EXPECT_TRUE(endsWell(withoutTray));
    }
    EXPECT_TRUE(data.read(u"Reminder.ini"_s).contains("SysTray=1"));
    EXPECT_TRUE(data.read(u"Calendar.ini"_s).contains("SystemTray=1"));
}

TEST_F(DeskTools, AReminderIsSavedAtOnceAndAKilledCopyBlocksNoOther)
{
    QProcess& first = desktop.start(reminderFile);
    ASSERT_TRUE(desktop.waitForFocus(reminderWindow));
    desktop.keys(u"Insert"_s);
    ASSERT_TRUE(waitUntil([&] { return desktop.focusTitle() == u" "; }));
    desktop.type(u"Plomba; 7"_s);
    desktop.keys(u"Return"_s);
    ASSERT_TRUE(comesInto(u"Reminder.lst"_s, "Plomba, 7"));
    first.kill();
    first.waitForFinished();
    ASSERT_TRUE(desktop.waitForNoWindow(reminderWindow));

    QProcess& second = desktop.start(reminderFile);
    ASSERT_TRUE(desktop.waitForFocus(reminderWindow));
    second.terminate();
    EXPECT_TRUE(endsWell(second));
    EXPECT_TRUE(data.has(u"Reminder.ini"_s));
    EXPECT_TRUE(data.read(u"Reminder.lst"_s).contains("Plomba, 7"));
}

TEST_F(DeskTools, MaximizingTheCalendarShowsTheYearAndGoesBack)
{
    desktop.start(calendarFile);
    ASSERT_TRUE(desktop.waitForFocus(calendarWindow));
    const QRect oneMonth = desktop.place(calendarWindow);
    const auto maximize = [&] { // the button left of the close box
        desktop.click(desktop.place(calendarWindow).topRight() + QPoint(-28, -10));
    };
    maximize();
    EXPECT_TRUE(waitUntil([&] { return desktop.place(calendarWindow).width() / oneMonth.width() == 2; }));
    desktop.savePicture(u"desk-tools-year"_s);
    maximize();
    // A maximized window has no border, and the calendar may measure its place before the border is back.
    EXPECT_TRUE(waitUntil([&] {
        const QRect place = desktop.place(calendarWindow);
        return place.size() == oneMonth.size() && (place.topLeft() - oneMonth.topLeft()).manhattanLength() <= 2;
    }));
}

} // namespace
#endif
