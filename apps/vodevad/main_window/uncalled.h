// Operations of this folder that nothing calls.
#pragma once

#include "apps/vodevad/main_window/desk.h"

namespace main_window {

void OBNOVA(Desk& desk, windows::Form& screen); // shows the report period anew, then the screen on top
void SIZE_WINDOW(const QWidget& window);        // shows its size under that of the window on top
void FAJLSERVERDLL(Desk& desk);                 // where the database lies, for installations with a file server
void NAPRAVICRTU();                             // says that there is no such function any more

void C_OBJEKTI_EXE();           // lets a server's own list of venues open; the suite has its register for that
void GLAVNI_DISPLAY_OBJEKTA();  // the window shows no venue, so there is nothing to show anew
void PPP(const windows::Item&); // for an item that needs nothing more once it is made

void KRAJ(Desk& desk);       // closes the main window
void APPEARANCE(Desk& desk); // the same, and the program starts again in its other look
void RESTART(Desk& desk);

void ARHIVIRANJE_PODATAKA(Desk& desk);
void NIL1(Desk& desk); // for programs that are made at a customer's request

} // namespace main_window
