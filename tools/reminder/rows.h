// Occurrences as the rows of the list: which, in what order, with what texts.
#pragma once

#include "tools/reminder/occurrences.h"
#include "tools/reminder/settings.h"

namespace reminder {

using Rows = std::vector<Occurrence>;

struct Order {
    enum By { Date, Text, Group } by = Date;
    bool isDescending = false;

    Order afterChoosing(By chosen) const { return {chosen, chosen != Date && chosen == by && !isDescending}; }
};

Rows rowsOf(const std::vector<ReminderEntry>& entries, Day today, Day historyStart, View view, Order order = {});

QString daysText(const Occurrence& row, Day today, const Settings& settings);
QString exportText(const Rows& rows, Day today, const Settings& settings);
int alarmOf(const Rows& rows, Day today); // the highest Sound among the alerts; -1 = there are none

// The next row after the selected one (-1 = none) whose text holds the words, going on at the top; -1 = none.
int findRow(const Rows& rows, const QString& words, int selected);

} // namespace reminder
