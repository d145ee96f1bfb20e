// The open main window, as its menu, its toolbar and its status bar see it.
#pragma once

#include "apps/vodevad/main_window/main_window.h"
#include "platform/windows/form.h"
#include "shared/launch/helper_programs.h"
#include "shared/settings/period.h"

namespace main_window {

struct Desk {
    session::Session& session;
    windows::Form& form;
    const launch::HelperPresence helpers = launch::INIT_FINDFILE(); // a program added later shows at the next build
    Ended ended = {};
    QString zadaj = u"Cabinet type"_s; // what the lists of one cabinet type propose: the type asked for last

    // Read again at every refresh.
    settings::Period period = {};
    bool toolbarShown = true;
    void read();

    void close() { form.close(); }
    void restart();
    void rebuild();
};

// An action of a menu entry or a button. The screen that it opens runs on top of the window, which shows afterwards
// what has changed.
using Action = void (*)(Desk&);
windows::Action actionOf(Desk& desk, Action action);

} // namespace main_window
