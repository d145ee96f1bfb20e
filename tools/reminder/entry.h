// One reminder, and its line in Reminder.lst.
#pragma once

#include "tools/desk/days.h"
#include "tools/reminder/texts.h"

#include <optional>

namespace reminder {

using desk::Day;

// How far a reminder goes with each unit, in the order in which the user chooses among them.
struct RepeatStep {
    QChar unit;       // in the file
    int name;         // in the language table
    int months, days; // one of them is 0
};
constexpr RepeatStep repeatSteps[] = {
    {u'Y', say::Years, 12, 0}, {u'M', say::Months, 1, 0}, {u'W', say::Weeks, 0, 7}, {u'D', say::Days, 0, 1}};

struct ReminderEntry {
    Day BaseDate = 0;
    int RepeatCount = 0;
    QChar RepeatUnit = u' '; // of `repeatSteps`
    int Sound = 1;           // 0 none, 1 the beep, 2 the user's sound file
    QString GroupMark = {};
    QString Text = {};
    QString LaunchText = {};
    Day DoneUntil = 0;
    int AdvanceDays = 0;
    int Weekday = -1;    // 0 = Monday; with WeekOfMonth the rule for "the second Friday"
    int WeekOfMonth = 0; // 5 = the last

    int id = 0; // given by the list, for as long as the program runs

    const RepeatStep* step() const; // nothing = it comes once
    bool repeats() const { return step() != nullptr; }
};

constexpr int largestCount = 999; // of RepeatCount and AdvanceDays

std::optional<ReminderEntry> entryFromLine(const QString& line); // nothing without a date
QString lineOf(const ReminderEntry& entry);
QString asField(QString text); // without what would end the field or the line

} // namespace reminder
