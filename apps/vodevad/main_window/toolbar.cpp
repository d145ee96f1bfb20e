#include "apps/vodevad/main_window/toolbar.h"

#include "apps/vodevad/main_window/screens.h"
#include "apps/vodevad/period_reports/place_reports.h"
#include "platform/look/pictures.h"
#include "shared/settings/settings.h"

namespace main_window {
namespace {

struct LargeButton {
    const char* picture; // a file of this name in the program folder wins over the drawing
    const char* caption; // where there is no picture
    const char* tooltip;
    Action action;
    bool showsPeriod = false;
};

const LargeButton column[] = {
    {"BMP\\LIST_FULLCOMPANY.PNG", "FULL LIST",
     "Print report: Full list units in companies ; Izveštaj: Pun popis aparata po firmama ",
     [](Desk& desk) { period_reports::REPORT_UNIT_IN_COMPANY_LIST(desk.session.data.folder, desk.period); }, true},
    {"BMP\\LIST_RANGCOMPANY.PNG", "RANK LIST",
     "Print report: Ranking companies by profit ; Izveštaj: Rangiranje firmi po profitu ",
     [](Desk& desk) { period_reports::REPORT_COMPANY_RANGLIST(desk.session.data.folder, desk.period); }, true},
    {"BMP\\LIST_SERVICEBOOK.PNG", "SERVICE BOOK", " All Service Book ; Sve Servisne knjižice ", venueServiceBooks},
    {"BMP\\LIST_RODUZUVEBOOK.PNG", "RODUZUVE LIST",
     " List of reading unit in object ; Lista za čitanje aparata u objektu ", collectorLists},
};

const LargeButton strip[] = {
    {"BMP\\UNIT_REGISTRY.GIF", "UNIT REGISTER", " Unit Registry - Registar Aparata ", machineRegister},
    {"BMP\\UNIT_HISTORY.GIF", "UNIT HISTORY", " Unit History - Istorija Aparata ", machineHistory},
    {"BMP\\UNITS_COMPANY.GIF", "UNITS IN COMPANY", " Units in Company - Vodevad u firmi ", machineTree},
    {"BMP\\UNITS_CONTROL.GIF", "UNITS ANALYSES", " Business Analysis - Analiza poslovanja ", controlTables},
};

windows::Button buttonOf(Desk& desk, const LargeButton& button)
{
    const auto tooltip = [&desk, &button] {
        const QString rule = " ; " + QString(34, u'_') + " ; ";
        return QString((button.showsPeriod ? " ; " + desk.period.text + rule : QString()) + button.tooltip);
    };
    // The drawings have their words in them.
    const bool hasPicture = !windows::picture(QString(button.picture)).isNull();
    return {.caption = hasPicture ? QString() : QString(button.caption),
            .picture = QString(button.picture),
            .action = actionOf(desk, button.action),
            .tooltip = tooltip};
}

} // namespace

void C_TOOLBAR_REGISTRI(Desk& desk, const Places& places)
{
    for (size_t i = 0; i < std::size(column); ++i) {
        const QRectF& place = places.columnButtons[i];
        windows::Button button = buttonOf(desk, column[i]);
        button.at = windows::pixels(place.x(), place.y(), place.width(), place.height());
        desk.form.add(button);
    }
    const QRectF& place = places.strip;
    windows::Toolbar bar{.at = windows::pixels(place.x(), place.y(), place.width(), place.height()),
                         .buttonWidth = places.stripButtonWidth,
                         .ground = {windows::readableText, windows::toolbarRed},
                         .hidden = [&desk] { return !desk.toolbarShown; }};
    for (const LargeButton& button : strip)
        bar.buttons.push_back(buttonOf(desk, button));
    desk.form.add(bar);
}

void TOOLBAR_REGISTRI_ON_OFF(Desk&)
{
    settings::setOrReport(settings::toolbarShown, !settings::toolbarShown.get());
}

} // namespace main_window
