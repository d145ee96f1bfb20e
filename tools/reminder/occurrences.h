// On which days a reminder falls, and which of these are shown and raise an alert.
#pragma once

#include "tools/reminder/entry.h"

#include <vector>

namespace reminder {

enum class View { History, Full, Alerts };

struct Occurrence {
    Day day = 0;
    int number = 0; // 0 for the base date, then 1 for the first repetition ...
    ReminderEntry entry = {};

    bool isChecked() const { return entry.DoneUntil >= day; }
    bool isInAdvance(Day today) const { return day > today && day - today <= entry.AdvanceDays; }
    bool isAlert(Day today) const { return (day <= today || isInAdvance(today)) && !isChecked(); }
    bool isShown(View view, Day today) const;
    QString text() const; // with "$n", "$u", "$d" and "$w" filled in
};

// The next one from today on, then the one before it; without repetition the base date alone.
std::vector<Occurrence> occurrencesOf(const ReminderEntry& entry, Day today);

// What lies on or before `historyStart` is kept only while somebody still has to check it.
bool isKept(const Occurrence& occurrence, Day historyStart);
bool isOver(const ReminderEntry& entry, Day historyStart); // happens once, is checked and old

Day doneUntilAfterChecking(const Occurrence& occurrence, bool checked);

} // namespace reminder
