#include "tools/reminder/texts.h"

namespace reminder {

desk::LanguageTable englishTexts()
{
    // clang-format off
    return desk::LanguageTable({
        /*  1 */ "Help", "About", "New Reminder", "Date", "Notes",
        /*  6 */ "View History", "View all", "Close", "Save Changes?", "Options",
        /* 11 */ "WAV File", "Background", "View Alerts", "Edit Reminder", "Calendar",
        /* 16 */ "Repeat every", "Year(s)", "Month(s)", "Week(s)", "Day(s)",
        /* 21 */ "Delete Reminder", "Cancel", "Ok", "Sound", "default",
        /* 26 */ "none", "Advance notice", "Error", "", "Date has passed",
        /* 31 */ "How about some text?", "Font", "Specific day", "1st", "2nd",
        /* 36 */ "3rd", "4th", "last", "System Tray", "",
        /* 41 */ "Week numbers", "Auto Start", "Find", "for status bar", "Program folder",
        /* 46 */ "Data folder", "Group mark (::) optional"});
    // clang-format on
}

} // namespace reminder
