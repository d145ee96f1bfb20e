#include "platform/dates/month_view.h"

#include <QTest>

#include <gtest/gtest.h>

using dates::MonthView;

TEST(MonthView, EveryDayIsHitWhereItStands)
{
    for (const int firstWeekday : {0, 6}) {
        MonthView view(nullptr);
        view.setLook({.firstWeekday = firstWeekday, .weekNumbers = firstWeekday == 0});
        view.resize(view.sizeHint() * 2);
        view.showFrom({2027, 12, 9});
        ASSERT_EQ(view.monthCount(), 4);
        for (QDate day(2027, 12, 1); day <= QDate(2028, 3, 31); day = day.addDays(1))
            ASSERT_EQ(view.hit(view.dayPlace(day).center()).day, day);
        const QDate monday(2027, 12, 6);
        EXPECT_EQ(view.dayPlace(monday.addDays(-1)).y() == view.dayPlace(monday).y(), firstWeekday == 6);

        view.select({2028, 3, 31});
        QTest::keyClick(&view, Qt::Key_Right);
        EXPECT_EQ(view.selected(), QDate(2028, 4, 1));
        EXPECT_EQ(view.firstMonth(), QDate(2028, 1, 1));
    }
}
