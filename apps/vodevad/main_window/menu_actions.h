// What the menu entries do that open no screen of another subject.
#pragma once

#include "apps/vodevad/main_window/desk.h"
#include "platform/text/literals.h"

namespace main_window {

inline const QString product = u"SOLVAR"_s; // as the help boxes name it

void leave(Desk& desk);

bool isServerMode(const Desk& desk);
bool isLocalMode(const Desk& desk);
void showServerMode(Desk& desk);

void REKONSTRUKCIJA_PODATAKA(Desk& desk); // every index of the database
void ODRZAVANJE_PODATAKA(Desk& desk);
void showUnitReportsHint(Desk& desk);

void XPMANIFEST(Desk& desk);
void changeLanguage(Desk& desk);

void CFG_ZIPDRAJV_CHECKBOX(Desk& desk);
void CFG_EDITOR_CHECKBOX(Desk& desk);
void CFG_PRINTER_CHECKBOX(Desk& desk);

void GENERALNI_HELP(
    Desk& desk);       // the first steps, keys and the like, in the language of the screens (general_help.cpp)
void VKP1(Desk& desk); // what the reports for one customer are, and how machines must be named for them

} // namespace main_window
