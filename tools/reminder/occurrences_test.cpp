#include "platform/text/literals.h"
#include "tools/reminder/rows.h"

#include <gtest/gtest.h>

using namespace reminder;

namespace {

Day day(const char* date)
{
    return desk::dayOf(QDate::fromString(QString::fromLatin1(date), u"yyyy.MM.dd"_s));
}

std::string summary(const Rows& rows)
{
    QStringList parts;
    for (const Occurrence& row : rows)
        parts += desk::dateOf(row.day).toString(u"yyyy.MM.dd ") + row.text();
    return parts.join(u", "_s).toStdString();
}

TEST(Occurrences, NextAndPrevious)
{
    const struct {
        const char *line, *today, *found;
    } cases[] = {
        {"2027.01.31;1;M;$n", "2027.02.01", "2027.02.28 1, 2027.01.31 0"},
        {"2027.01.31;1;M;$n", "2027.04.01", "2027.04.30 3, 2027.03.31 2"},
        {"2027.01.31;1;M;$n", "2028.02.29", "2028.02.29 13, 2028.01.31 12"},
        {"2024.02.29;1;Y;$u", "2027.03.01", "2028.02.29 4, 2027.02.28 3"},
        {"2000.06.15;2;Y;$n $u", "2014.06.15", "2014.06.15 7 14, 2012.06.15 6 12"},
        {"2026.11.30;5;M;$n", "2027.05.01", "2027.09.30 2, 2027.04.30 1"},
        {"2026.05.01;1;Y;last Monday;1;;;0;5", "2027.01.01", "2027.05.31 last Monday, 2026.05.25 last Monday"},
        {"2027.03.20;1;M;$n;1;;;4;2", "2027.03.01", "2027.04.09 1"}, // the second Friday of March lies before the base
        {"2027.01.04;2;W;$d $w", "2027.02.02", "2027.02.15 42 6, 2027.02.01 28 4"},
        {"2027.06.07;1;W;$n", "2027.01.01", "2027.06.07 0"},
        {"1601.01.02;1;D;x", "9999.12.31", "9999.12.31 x, 9999.12.30 x"},
        {"2020.01.01;3;x;$n", "2027.01.01", "2020.01.01 0"},
        {"2020.01.01;-1;D;$n", "2027.01.01", "2020.01.01 0"},
    };
    for (const auto& one : cases)
        EXPECT_EQ(summary(occurrencesOf(*entryFromLine(QString::fromLatin1(one.line)), day(one.today))), one.found)
            << one.line;
}

TEST(Occurrences, WhatEachViewShowsAndWhatIsOver)
{
    std::vector<ReminderEntry> entries;
    for (const char* line :
         {"2020.01.01;0; ;old", "2020.01.01;0; ;over;1;2020.01.01", "2027.03.09;0; ;done;1;2027.03.09",
          "2027.03.10;0; ;Today", "2027.03.13;0; ;soon;1;;3", "2027.03.14;0; ;later;1;;3",
          "2020.01.05;1;Y;never checked", "2020.01.06;1;Y;owed;1;2026.01.06", "2020.01.12;1;M;early;1;2027.03.12;3"})
        entries.push_back(*entryFromLine(QString::fromLatin1(line)));
    const Day today = day("2027.03.10"), historyStart = today - 8;
    const auto shown = [&](View view, Order order = {}) {
        QStringList texts;
        for (const Occurrence& row : rowsOf(entries, today, historyStart, view, order))
            texts += row.text();
        return texts.join(u',').toStdString();
    };
    EXPECT_EQ(shown(View::History), "old,owed,done");
    EXPECT_EQ(shown(View::Alerts), "old,owed,Today,soon");
    EXPECT_EQ(shown(View::Full), "old,owed,Today,early,soon,later,never checked,owed");
    EXPECT_EQ(shown(View::Alerts, Order().afterChoosing(Order::Text).afterChoosing(Order::Text)),
              "Today,soon,owed,old");
    for (const ReminderEntry& entry : entries)
        EXPECT_EQ(isOver(entry, historyStart), entry.Text == u"over") << qPrintable(entry.Text);
}

} // namespace
