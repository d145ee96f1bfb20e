// The status bar of the main window: date, firm, business year and report period, and the tools of the desk.
#pragma once

#include "apps/vodevad/main_window/desk.h"
#include "apps/vodevad/main_window/places.h"

namespace main_window {

void C_STATUSBAR(Desk& desk, const Places& places);

// What the menu offers too
void OZNAKE_FIRME(Desk& desk);
void STARTUJ_POPUPMENI(Desk& desk, QPoint at); // choose the report period

} // namespace main_window
