#include "tools/calendar/texts.h"

namespace calendar {

desk::LanguageTable CalendarTexts()
{
    // clang-format off
    return desk::LanguageTable({
        /*  1 */ "Copy: selected date", "Copy: current date/time", "Change format", "View", "Full year",
        /*  6 */ "Week numbers", "Copy buttons", "", "Options", "Start with full year",
        /* 11 */ "Always on top", "Keep in System Tray", "Close window when copy", "", "Font",
        /* 16 */ "Background Color", "Main", "Title", "", "Holidays",
        /* 21 */ "Help", "Info", "Data folder", "days", "Copy",
        /* 26 */ "Show/hide", "Exit Calendar", "XP style", "Program folder", "\"Today ..\" info"});
    // clang-format on
}

} // namespace calendar
