// The screens of other subjects, as the menu and the toolbar both open them.
#pragma once

#include "apps/vodevad/main_window/desk.h"

namespace main_window {

void machineRegister(Desk& desk);
void machineHistory(Desk& desk);
void machineTree(Desk& desk);
void controlTables(Desk& desk);
void venueServiceBooks(Desk& desk);
void collectorLists(Desk& desk);
void specialOperations(Desk& desk);
void downloadPhotos(Desk& desk);

} // namespace main_window
