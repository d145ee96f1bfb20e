// Numbers, names and sizes of the pictures that any program may show.
#include "platform/look/drawing_list.h"

namespace windows {

namespace {

constexpr DrawingEntry entries[] = {
    // Buttons that every window has
    {"b_hlp", "help", 32, 32},
    {"b_end", "exit", 32, 32},
    {"3309", "help", 32, 32},
    {"3317", "exit", 32, 32},
    {"3345", "ok", 32, 32},
    {"11020", "new", 32, 32},
    {"11022", "edit", 32, 32},
    {"11023", "delete", 32, 32},
    {"11036", "print", 32, 32},
    {"11039", "empty", 32, 32},
    {"11041", "ok", 32, 32},
    {"11042", "cancel", 32, 32},

    // Message boxes
    {"2", "information", 32, 32},
    {"3", "information", 32, 32},
    {"5", "database", 32, 32},
    {"11", "information", 32, 32},
    {"12", "help", 32, 32},
    {"13", "cancel", 32, 32},
    {"14", "warning", 32, 32},
    {"18", "forbidden", 32, 32},
    {"19", "page", 32, 32},
    {"20", "folder", 32, 32},
    {"21", "pages", 32, 32},
    {"22", "program_window", 32, 32},
    {"125", "forbidden", 32, 32},
    {"3324", "ok", 32, 32},
    {"3333", "stop", 32, 32},
    {"11004", "print", 32, 32},
    {"11012", "program_missing", 32, 32},
    {"11014", "page_information", 32, 32},
    {"11015", "information", 32, 32},

    // Menus
    {"30", "upload", 13, 13},
    {"31", "download", 13, 13},
    {"52", "calendar", 13, 13},
    {"53", "help", 13, 13},
    {"54", "refresh", 13, 13},
    {"55", "flags", 13, 13},
    {"56", "floppy", 13, 13},
    {"58", "server_on", 13, 14},
    {"59", "server_off", 13, 14},
    {"92", "page", 13, 13},
    {"93", "print", 13, 13},
    {"94", "disk_drive", 13, 13},
    {"97", "picture", 13, 13},
    {"98", "key", 13, 13},
    {"99", "envelope", 13, 13},
    {"100", "book", 13, 13},
    {"201", "gear", 13, 13},
    {"202", "page_clip", 13, 13},
    {"204", "tools", 13, 13},
    {"205", "exit", 13, 13},
    {"206", "pdf", 13, 13},
    {"207", "books", 13, 13},
    {"208", "folder_lines", 13, 13},
    {"209", "wrench", 13, 14},
    {"219", "house", 13, 13},
    {"220", "page_green", 13, 13},
    {"5001", "camera", 24, 19},
    {"5002", "camera_off", 24, 19},
    {"61", "tick_box", 15, 15},
    {"62", "empty_box", 15, 15},

    // Toolbars
    {"xINFO", "help", 56, 40, "Help"},
    {"xEXIT", "exit", 56, 40, "Exit"},
    {"xNEW", "new", 112, 40, "New"},
    {"xEDIT", "edit", 112, 40, "Edit"},
    {"xDELETE", "delete", 112, 40, "Delete"},
    {"xEMPTY", "empty", 112, 40, "Empty"},
    {"xFIND", "find", 112, 40, "Find"},
    {"xEOS", "photo_missing", 160, 120},

    // Main window
    {"9991", "clock", 32, 32},
    {"9992", "calendar", 32, 32},
    {"9993", "calculator", 32, 32},
    {"9994", "notepad", 32, 32},
    {"9995", "page_pen", 32, 32},
    {"9996", "persons", 32, 32},
    {"9997", "monitors", 32, 32},
    {"9913", "gear", 32, 32},
};

const DrawingList list(entries);

} // namespace

} // namespace windows
