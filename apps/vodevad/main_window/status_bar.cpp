#include "apps/vodevad/main_window/status_bar.h"

#include "apps/vodevad/firm_document/firm_document.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/remove_file.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/windows/menu.h"
#include "shared/session/database_status.h"
#include "shared/session/firm_marks.h"
#include "shared/session/year_change.h"
#include "shared/settings/period_dialogs.h"
#include "shared/settings/settings.h"

namespace main_window {
namespace {

windows::Place at(const QRectF& place)
{
    return windows::pixels(place.x(), place.y(), place.width(), place.height());
}

// -- the small buttons that choose the picture of the window

void DRUGILOGO(Desk& desk, int logo)
{
    if (settings::setOrReport(settings::logo, logo))
        desk.rebuild();
}

// -- programs and boxes

void FULLSCREEN(Desk& desk)
{
    if (settings::setOrReport(settings::windowSize, settings::windowSize.get() == 0 ? 1 : 0))
        desk.restart();
}

void NOTACIJATXT(Desk& desk)
{
    const QString& folder = desk.session.data.folder;
    const QString& atStart = desk.session.location; // nothing at the first start, and others since
    boxes::C__PROCITAJ(atStart.contains(folder) ? atStart : "Database on the location: ;" + folder, u"System:"_s, {},
                       u"HB"_s, u"B"_s);
}

struct Tool {
    const char* picture;
    const char* tooltip;
    const char* key;
    const char* program; // in the program folder; nullptr = the action
    const char* shownName;
    Action action;
};
const Tool tools[] = {
    {"9992", " kalendar [F2] ", "F2", "EXTRA\\TOOLBAR\\CALENDAR.EXE", "KALENDAR", nullptr},
    {"9991", " Rokovnik [F3] ", "F3", "EXTRA\\TOOLBAR\\REMINDER.EXE", "ROKOVNIK", nullptr},
    {"9993", " Kalkulator [F4] ", "F4", "EXTRA\\TOOLBAR\\CALCULATOR.EXE", "KALKULATOR", nullptr},
    {"9994", " Podsetnik [F5] ", "F5", "EXTRA\\TOOLBAR\\BELESKE.EXE", "", nullptr},
    {"9995", " Editor [F6] ", "F6", nullptr, "", [](Desk& desk) { firm_document::START_ABIWORD(desk.session.data); }},
    {"9996", " Windows Adress Book [F7] ", "F7", "EXTRA\\TOOLBAR\\WAB\\WAB.EXE", "Windows Adress Book", nullptr},
    {"9913", " Radna Baza Podataka [F8] ", "F8", nullptr, "",
     [](Desk& desk) { session::__DATABASE__STATUS(desk.session.data); }},
    {"9997", " Full Screen [F9] ", "F9", nullptr, "", FULLSCREEN},
};

void start(const Tool& tool)
{
    if (tool.program == QLatin1String("EXTRA\\TOOLBAR\\BELESKE.EXE"))
        launch::STARTUJ(QString(tool.program), {u"-show"_s});
    else
        launch::START2(QString(tool.program), QString(tool.shownName));
}

void addTool(Desk& desk, const Tool& tool, const QRectF& place)
{
    desk.form.add(windows::Button{.at = at(place),
                                  .picture = QString(tool.picture),
                                  .keys = tool.key,
                                  .action = tool.program ? [&tool] { start(tool); } : actionOf(desk, tool.action),
                                  .tooltip = QString(tool.tooltip)});
}

void showCalendar()
{
    launch::START2(u"\\EXTRA\\TOOLBAR\\CALENDAR.EXE"_s, u"Kalendar"_s);
}

// -- the number of the computer

QString computerNumber()
{
    return QString::number(files::system::diskNumber());
}

// Five presses lock the date field, the next one frees it. The marker file lets other instances free it too.
class DateLock {
public:
    bool isLocked() const { return locked_; }

    void C_STATUSBAR_CRTA()
    {
        const QString marker = u"C:\\___"_s;
        if (locked_ || files::exists(marker)) {
            locked_ = false;
            presses_ = 0;
            for (const QString& file : {marker, u"C:\\__"_s, u"C:\\_"_s})
                files::removeFile(file);
            return;
        }
        if (++presses_ == 1)
            boxes::C_PORUKA(computerNumber(), u"Broj Računara"_s);
        if (presses_ < 5)
            return;
        presses_ = 0;
        locked_ = true;
        (void)files::writeWhole(files::native(marker), "."); // locked in this window all the same
    }

private:
    static inline int presses_ = 0; // outlives a window that is built anew
    bool locked_ = false;
};

} // namespace

void OZNAKE_FIRME(Desk& desk)
{
    session::XC_KEDIT(desk.session);
}

void STARTUJ_POPUPMENI(Desk& desk, QPoint at)
{
    const auto choose = [&desk](std::optional<settings::Period> (*set)()) {
        return [&desk, set] {
            set();
            desk.form.refresh();
        };
    };
    windows::popupMenu({{.caption = u" SET REPORT CONTENT:"_s, .isTitle = true},
                        {},
                        {.caption = u" • Report for Bill period"_s, .action = choose(settings::SET_BILL)},
                        {.caption = u" • Report for Period     "_s, .action = choose(settings::SET_PERIOD)},
                        {.caption = u" • Report for Full period"_s, .action = choose(settings::SET_ALL)},
                        {},
                        {.caption = u"Exit"_s, .action = [&desk] { desk.close(); }}},
                       at, 2);
}

void C_STATUSBAR(Desk& desk, const Places& places)
{
    windows::Form& form = desk.form;
    form.add(windows::Toolbar{.at = at(places.bar), .ground = {windows::readableText, windows::toolbarRed}});

    for (int i = 0; i < 4; ++i)
        form.add(windows::Button{.at = at(places.logos[size_t(i)]),
                                 .caption = u" "_s,
                                 .action = [&desk, i] { DRUGILOGO(desk, i + 1); },
                                 .tooltip = u" Logo %1 "_s.arg(i + 1)});

    const QString large = u"14.Verdana Bold"_s;
    const auto lock = std::make_shared<DateLock>();
    const windows::Item date = form.add(windows::Button{.at = at(places.date),
                                                        .caption = [] { return text::dateText(text::today()); },
                                                        .keys = "F2",
                                                        .enabled = [lock] { return !lock->isLocked(); },
                                                        .action = showCalendar,
                                                        .tooltip = u" Tekući sistemski datum i kalendar [F2] "_s,
                                                        .font = large});
    const windows::Item firm = form.add(windows::Button{
        .at = at(places.firm),
        .caption = [&desk] { return QString(desk.session.data.firm + "  " + desk.session.data.firmName).trimmed(); },
        .action = actionOf(desk, OZNAKE_FIRME),
        .tooltip = u" Šifra i naziv Firme klijenta programa - Kartica Firme [Enter] "_s,
        .font = large});
    form.add(windows::Button{.at = at(places.year),
                             .caption = [&desk] { return desk.session.data.year; },
                             .keys = "Tab",
                             .action =
                                 [&desk, firm] {
                                     session::FI_GODINU_PROMENI(desk.session);
                                     desk.form.refresh();
                                     desk.form.focus(firm);
                                 },
                             .tooltip = u" Poslovna godina Firme [Tab] "_s,
                             .font = large});
    form.focus(firm);

    form.add(windows::Button{
        .at = at(places.maker), .picture = u"9918"_s, .action = actionOf(desk, NOTACIJATXT), .tooltip = u" System "_s});
    for (size_t i = 0; i < std::size(tools); ++i)
        addTool(desk, tools[i], places.tools[i]);

    const auto period = std::make_shared<windows::Item>();
    *period = form.add(windows::Button{
        .at = at(places.period),
        .caption = [&desk] { return desk.period.text; },
        .action = [&desk, period] { STARTUJ_POPUPMENI(desk, desk.form.place(*period).bottomLeft() + QPoint(1, -1)); },
        .tooltip = u" Period sa kojim program radi "_s,
        .font = u"10.Verdana Bold"_s});
    form.add(windows::Button{.at = at(places.disk),
                             .caption = computerNumber(),
                             .action =
                                 [&desk, lock, date] {
                                     lock->C_STATUSBAR_CRTA();
                                     desk.form.refresh(date);
                                 },
                             .tooltip = u" Broj Računara ; (broj hard diska) "_s});
}

} // namespace main_window
