// The whole menu of the main window as data: one row for each entry, in the order in which they stand.
#pragma once

#include "apps/vodevad/main_window/desk.h"

#include <span>

namespace main_window {

// A row without a caption is a separator.
struct MenuRow {
    const char* bar; // the entry of the menu bar that it stands below
    const char* caption = "";
    const char* picture = "";
    Action action = nullptr;
    bool (*enabled)(const Desk&) = nullptr;
    bool (*checked)(const Desk&) = nullptr;
    const char* hint = "";
};
std::span<const MenuRow> menuRows();

inline constexpr const char* modeEntry = "LOC";  // shown as the mode that the program works in
inline constexpr const char* exitEntry = "Exit"; // acts at once

} // namespace main_window
