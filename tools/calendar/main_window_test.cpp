#include "tools/calendar/main_window.h"

#include "platform/text/clock.h"
#include "testing/fits.h"
#include "testing/picture.h"
#include "testing/temporary_folder.h"
#include "testing/window_steps.h"

#include <QApplication>
#include <QClipboard>
#include <QTest>

#include <gtest/gtest.h>

namespace {

class Calendar : public testing::Test {
protected:
    void start(const QByteArray& settings)
    {
        QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedKingdom));
        folder.write(iniFile, "[Calendar]\r\n" + settings);
        folder.write(u"Test.ann"_s, "1/7;Christmas\n1/1;New Year\nE;Easter");
        window.emplace(desk::Folders{folder.path(), folder.path()});
        window->start();
        ASSERT_TRUE(QTest::qWaitForWindowActive(&*window));
    }
    std::string copied(Qt::Key list)
    {
        keys(*window, {list}, Qt::AltModifier);
        return QGuiApplication::clipboard()->text().toStdString();
    }
    // Clicks on a day, takes the last item of the menu that opens, and gives all its items.
    std::string menuAt(QDate day, Qt::MouseButton button, Qt::KeyboardModifiers modifiers = {})
    {
        QStringList items;
        QTimer choose;
        choose.callOnTimeout([&] {
            if (auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget())) {
                for (const QAction* item : menu->actions())
                    items += item->text();
                menu->setActiveAction(menu->actions().last());
                QTest::keyClick(menu, Qt::Key_Return);
            }
        });
        choose.start();
        dates::MonthView& months = window->months();
        QTest::mouseClick(&months, button, modifiers, months.dayPlace(day).center());
        return items.join(u'|').toStdString();
    }

    const TemporaryFolder folder;
    const QString iniFile = u"Calendar.ini"_s;
    text::TestClock clock{QDateTime({2027, 1, 31}, {14, 5, 9})};
    std::optional<calendar::MainWindow> window;
};

TEST_F(Calendar, CopiesInTheChosenFormatsAndKeepsWhatOthersWrote)
{
    start("Format3=d. MMMM yy\r\nTFormat2=dd.MM.[ h:mm:ss tt 'h' HH] ddd\r\nCurrentFormat=3\r\nCurrentTformat=12\r\n"
          "CloseWhenCopy=0\r\n");
    EXPECT_TRUE(folder.read(iniFile).contains("Format1.3=d. MMMM yy\r\nFormat2.2="));
    keys(*window, {Qt::Key_PageDown}, Qt::ControlModifier);
    EXPECT_EQ(copied(Qt::Key_1), "28. February 27");
    EXPECT_EQ(copied(Qt::Key_2), "31.01. 2:05:09 pm h 14 Sun");
    clock.set({{2027, 3, 3}, {0, 0}});
    window->tick();
    EXPECT_EQ(copied(Qt::Key_1), "3. March 27");

    folder.write(iniFile, folder.read(iniFile) + "Holidir=elsewhere\r\n");
    keys(*window, {Qt::Key_Escape});
    EXPECT_TRUE(folder.read(iniFile).contains("CurrentTformat=2\r\nCloseWhenCopy=0\r\nHolidir=elsewhere"));
}

TEST_F(Calendar, CountsDaysAndListsHolidays)
{
    start("HolidayFile=test;\r\n");
    savePicture(*window, u"calendar"_s);
    EXPECT_TRUE(fitsAndReads(*window));
    const QDate day(2027, 1, 21);
    EXPECT_EQ(menuAt(day, Qt::LeftButton, Qt::ControlModifier), "31/01/2027 ...|21/01/2027: -10 days");
    EXPECT_EQ(menuAt(day, Qt::LeftButton, Qt::ControlModifier), "21/01/2027: #21");
    EXPECT_EQ(menuAt(day, Qt::RightButton), "January 2027 - Test||01  New Year|07  Christmas");
    EXPECT_EQ(menuAt(day, Qt::MiddleButton), "2027 - Test||01/01  New Year|01/07  Christmas|03/28  Easter");
    EXPECT_EQ(window->months().selected(), QDate(2027, 3, 28));
}

TEST_F(Calendar, TheFullYearFitsASmallScreenAndTheUsualPlaceIsKept)
{
    start("winX=5000\r\nwinY=-900\r\nWidth=500\r\nHeight=300\r\nStartPrevious=1\r\nHolidayFile=test;\r\n");
    EXPECT_EQ(window->months().firstMonth(), QDate(2026, 12, 1));
    EXPECT_TRUE(QRect(0, 0, 1024, 768).contains(window->frameGeometry()));
    keys(*window, {Qt::Key_F2});
    EXPECT_EQ(window->months().monthCount(), 12);
    EXPECT_EQ(window->months().firstMonth(), QDate(2027, 1, 1));
    savePicture(*window, u"calendar-year"_s);
    EXPECT_TRUE(QRect(0, 0, 1024, 768).contains(window->frameGeometry()));
    copied(Qt::Key_1);
    EXPECT_FALSE(window->isVisible());
    EXPECT_TRUE(folder.read(iniFile).contains("Width=500\r\nHeight=300\r\n"));
}

} // namespace
