#include "apps/vodevad/main_window/main_window.h"

#include "platform/windows/form.h"
#include "shared/session/location_dialog.h"
#include "shared/session/year_change.h"
#include "shared/settings/language.h"

namespace main_window {

Ended C_GLAVNI_MENU(session::Session& session)
{
    using windows::cells;

    Ended ended;
    const auto modeName = session.mode == session::Mode::Server ? QStringLiteral("ADS") : QStringLiteral("LOC");
    windows::Form form({.title = modeName + "| S O L V A R ™", .cellsWide = 100, .cellsHigh = 20});
    form.add(windows::Label{.at = cells(2, 4), .text = [&] {
        return session.data.firm + "  " + session.data.firmName + "  " + session.data.year;
    }});
    const auto add = [&](double row, const char* caption, const char* keys, windows::Action action) {
        form.add(windows::Button{.at = cells(row, 4, 44, 1.6), .caption = QString(caption), .keys = keys,
                                 .action = [&form, action = std::move(action)] { action(); form.refresh(); }});
    };
    add(5, " Location Database - Lokacija Baze podataka", "F2", [&] { session::LOKACIJA_PROGRAMA_DATABASE(session); });
    add(7, " Business year - Poslovna godina", "F3", [&] { session::FI_GODINU_PROMENI(session); });
    add(9, " Change language - Promena jezika", "F4", [&] {
        settings::LANGUAGE_CHANGE();
        ended.restart = true;
        form.close();
    });
    add(11, " Exit - Kraj", "Esc", [&] { form.close(); });
    form.run();
    return ended;
}

} // namespace main_window
