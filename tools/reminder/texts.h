// The reminder's texts by their numbers in language files.
#pragma once

#include "platform/text/literals.h"
#include "tools/desk/language_table.h"

namespace reminder {

inline const QString title = u"Memorant "_s;

namespace say {
// clang-format off
enum {
    Help = 1, About, NewReminder, Date, Notes, ViewHistory, ViewAll, Close,
    Options = 10, WavFile, Background, ViewAlerts, EditReminder, Calendar, RepeatEvery, Years, Months, Weeks,
    Days = 20, DeleteReminder, Cancel, Ok, Sound, Default, None, AdvanceNotice, Error,
    DateHasPassed = 30, NoText, Font, SpecificDay, First, Second, Third, Fourth, Last, SystemTray,
    WeekNumbers = 41, AutoStart, Find, ForStatusBar, ProgramFolder, DataFolder, GroupMark
};
// clang-format on
} // namespace say

desk::LanguageTable englishTexts();

} // namespace reminder
