// The whole menu of the main window as data: one row for each entry, in the order in which they stand.
#pragma once

#include "apps/vodevad/main_window/desk.h"

#include <span>
#include <string_view>

namespace main_window {

// A row without a caption is a separator.
struct MenuRow {
    std::string_view bar; // the entry of the menu bar that it stands below
    const char* caption = "";
    const char* picture = "";
    Action action = nullptr;
    bool (*enabled)(const Desk&) = nullptr;
    bool (*checked)(const Desk&) = nullptr;
    const char* hint = "";
};
std::span<const MenuRow> menuRows();

inline constexpr std::string_view modeEntry = "LOC";  // shown as the mode that the program works in
inline constexpr std::string_view exitEntry = "Exit"; // acts at once

} // namespace main_window
