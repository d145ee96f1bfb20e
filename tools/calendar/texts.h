// The calendar's texts by their numbers in language files.
#pragma once

#include "platform/text/literals.h"
#include "tools/desk/language_table.h"

namespace calendar {

inline const QString title = u"Calendar "_s;

namespace say {
// clang-format off
enum {
    CopyDate = 1, CopyMoment, View = 4, FullYear, WeekNumbers, CopyButtons, Options = 9,
    StartWithFullYear = 10, AlwaysOnTop, KeepInTray, CloseWhenCopy, Font = 15, BackgroundColor, Main, Title,
    Holidays = 20, Help, Info, DataFolder, Days, Copy, ShowHide, Exit, ClassicLook, ProgramFolder,
    TodayLine = 30
};
// clang-format on
} // namespace say

desk::LanguageTable CalendarTexts(); // in English

} // namespace calendar
