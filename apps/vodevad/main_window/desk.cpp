#include "apps/vodevad/main_window/desk.h"

#include "shared/settings/settings.h"

namespace main_window {

void Desk::read()
{
    period = settings::REPORT_PERIOD();
    toolbarShown = settings::toolbarShown.get();
}

void Desk::restart()
{
    ended.restart = true;
    form.close();
}

void Desk::rebuild()
{
    ended.rebuild = true;
    form.close();
}

windows::Action actionOf(Desk& desk, Action action)
{
    return [&desk, action] {
        action(desk);
        if (desk.form.window())
            desk.form.refresh();
    };
}

} // namespace main_window
