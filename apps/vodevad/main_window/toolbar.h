// The large buttons of the main window: ways into the registers and the most used lists.
#pragma once

#include "apps/vodevad/main_window/desk.h"
#include "apps/vodevad/main_window/places.h"

namespace main_window {

void C_TOOLBAR_REGISTRI(Desk& desk, const Places& places);
void TOOLBAR_REGISTRI_ON_OFF(Desk& desk); // shows or hides the strip above the status bar

} // namespace main_window
