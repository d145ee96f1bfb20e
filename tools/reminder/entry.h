// One reminder, and its line in Reminder.lst.
#pragma once

#include "tools/desk/days.h"

#include <optional>

namespace reminder {

using desk::Day;

struct ReminderEntry {
    Day BaseDate = 0;
    int RepeatCount = 0;
    QChar RepeatUnit = u' '; // Y, M, W or D
    int Sound = 1;           // 0 none, 1 the beep, 2 the user's sound file
    QString GroupMark = {};
    QString Text = {};
    QString LaunchText = {};
    Day DoneUntil = 0;
    int AdvanceDays = 0;
    int Weekday = -1;    // 0 = Monday; with WeekOfMonth the rule for "the second Friday"
    int WeekOfMonth = 0; // 5 = the last

    int id = 0; // given by the list, for as long as the program runs

    bool repeats() const { return RepeatCount > 0 && QStringView(u"YMWD").contains(RepeatUnit); }
};

constexpr int largestCount = 999; // of RepeatCount and AdvanceDays

std::optional<ReminderEntry> entryFromLine(const QString& line); // nothing without a date
QString lineOf(const ReminderEntry& entry);
QString asField(QString text); // without what would end the field or the line

} // namespace reminder
