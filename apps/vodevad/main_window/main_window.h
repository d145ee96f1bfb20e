// The main window of the program. Its loop is the loop of the whole program: every screen runs on top of it.
#pragma once

#include "shared/session/session.h"

namespace main_window {

// What the window was closed for; neither = the program ends.
struct Ended {
    bool restart = false; // a new instance of the program takes over: look, language or window size have changed
    bool rebuild = false; // the window is built anew in this one
};

// Opens only for a user who has passed the login, which stands before every build of the window. A change of firm or
// year puts another data folder into the session.
Ended C_GLAVNI_MENU(session::Session& session);

} // namespace main_window
