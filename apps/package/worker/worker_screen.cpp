#include "apps/package/worker/worker_screen.h"

#include "apps/package/prints/counter_lists.h"
#include "apps/package/prints/venue_protocol.h"
#include "apps/package/viewer/package_list.h"
#include "apps/package/worker/worker_work.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/windows/commands.h"
#include "shared/database/refusal.h"

namespace package {

using namespace windows;

namespace {

constexpr QStringView serviceHint = u" [S] ; Edit Service book ; Upis u servisnu knjižicu ";

const Command<WorkerWork> upperRow[] = {
    {.caption = u"Enter data in the service book",
     .tooltip = serviceHint,
     .share = 10,
     .run = &WorkerWork::showService,
     .present = &WorkerWork::isService},
    {.caption = u"New date",
     .tooltip = u" [Insert], [N] ; New date ; Novi datum ",
     .keys = {"N", "Insert"},
     .share = 2,
     .run = &WorkerWork::NEW_,
     .present = &WorkerWork::readsCounters},
    {.caption = u"Delete date",
     .tooltip = u" [Delete], [D] ; Delete date ; Obriši datum ",
     .keys = {"D", "Delete"},
     .share = 2,
     .run = &WorkerWork::DEL_,
     .present = &WorkerWork::readsCounters},
    {.caption = u"Edit date",
     .tooltip = u" [Tab], [E] ; Edit counters ; Upis brojača ",
     .keys = {"E", "Tab"},
     .share = 2,
     .run = &WorkerWork::EDIT_,
     .present = &WorkerWork::readsCounters},
    {.caption = u"Roduzuve list",
     .tooltip = u" [F2] [F3] [F4] ; list of the registration counters ; Štampaj spisak sa upisanim brojačima ",
     .keys = "F2",
     .share = 2,
     .run = [](WorkerWork& work) { COMPANY_PACKAGE_RODUZUVE_LIST(work.listed(), Venues::Current); },
     .present = &WorkerWork::readsCounters},
    {.caption = u"Bill for object",
     .tooltip = u" [F10] [B] ; Calculation profits for all unit in object ; Obračun zarade za sve aparate u objektu ",
     .keys = {"B", "F10"},
     .share = 2,
     .run = [](WorkerWork& work) { COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT(work.listed()); },
     .present = &WorkerWork::readsCounters},
    {.picture = "225", .tooltip = serviceHint, .keys = "S", .run = &WorkerWork::showService},
    {.picture = "226",
     .tooltip = u" [X] ; Edit Dossier unit ; Upis u dosije aparata ",
     .keys = "X",
     .run = &WorkerWork::showDossier},
};

const Command<WorkerWork> lowerRow[] = {
    {.caption = u"Extract the Object",
     .tooltip = u" [O] ; Forming list were selected object ; Formiraj spisak za selektovani objekat ",
     .keys = "O",
     .share = 2,
     .run = &WorkerWork::SPISAK_JEDAN_OBJEKAT},
    {.caption = u"Extract the City",
     .tooltip = u" [C] ; Forming list were selected city ; Formiraj spisak za selektovano mesto ",
     .keys = "C",
     .share = 2,
     .run = &WorkerWork::SPISAK_JEDNO_MESTO},
    {.caption = u"Extract the Company",
     .tooltip = u" [Y] ; Forming list were selected company ; Formiraj spisak za selektovanu firmu ",
     .keys = "Y",
     .share = 2,
     .run = &WorkerWork::SPISAK_JEDNA_FIRMA},
    {.caption = u"Extract the Unit",
     .tooltip = u" [U] ; Forming list were selected unit ; Formiraj spisak za selektovani aparat ",
     .keys = "U",
     .share = 2,
     .run = &WorkerWork::SPISAK_JEDAN_APARAT},
    {.caption = u"All Units",
     .tooltip = u" [A] ; Forming a list of all units ; Formiraj spisak za sve aparate ",
     .keys = "A",
     .share = 2,
     .run = &WorkerWork::SPISAK_SVI_VODEVAD},
    {.picture = "224", .tooltip = u" [F1]  Help ", .keys = "F1", .run = [](WorkerWork&) { HELP1(); }},
    {.picture = "223", .tooltip = u" [Esc]  Exit ", .keys = "Esc", .closes = true},
};

const Command<WorkerWork> bareKeys[] = {
    {.keys = "F3", .run = [](WorkerWork& work) { COMPANY_PACKAGE_RODUZUVE_LIST(work.listed(), Venues::All); }},
    {.keys = "F4", .run = [](WorkerWork& work) { SPISAK_WITH_COUNTERS_TXT(work.listed()); }},
};

void runWindow(WorkerWork& work, const QString& title)
{
    Form form({.title = [&] { return QString(title + u' ' + work.broj_unita()); },
               .cellsWide = 102,
               .cellsHigh = 20.1,
               .buttonFont = u"8.Helv Bold"_s,
               .opensAt = 1.6});
    Commands commands(form, work);
    commands.addList(cells(0.3, 1, 100, 15), work.browse());
    commands.addToolbar({.at = cells(15.6, 1, 100, 2)}, upperRow);
    commands.addToolbar({.at = cells(17.8, 1, 100, 2)}, lowerRow);
    commands.addKeys(bareKeys);
    form.run();
}

} // namespace

void COMPANY_PACKAGE_VIEW(Edition edition, const QString& title)
{
    const QString file = inPackageFolder(SOLVAR);
    if (!files::exists(file)) {
        boxes::C_GRESKA(u"Company package is not forming"_s, u"STOP"_s);
        return;
    }
    OpenPackage package(file);
    if (!database::okOrReport(package.result(), file))
        return;
    WorkerWork work(package, edition);
    runWindow(work, title);
    database::reportRefusal(package.close(), file);
}

} // namespace package
