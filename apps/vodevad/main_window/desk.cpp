#include "apps/vodevad/main_window/desk.h"

#include "platform/files/ini.h"
#include "platform/text/literals.h"

namespace main_window {

const char* const comesLater = " Not installed yet ; Još nije ugrađeno ";

void Desk::read()
{
    period = settings::REPORT_PERIOD();
    toolbarShown = files::iniSwitch(u"GLAVNI_TOOLBAR"_s, u"TOOLBAR_REGISTRI"_s);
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
    if (!action)
        return {};
    return [&desk, action] {
        action(desk);
        if (desk.form.window())
            desk.form.refresh();
    };
}

} // namespace main_window
