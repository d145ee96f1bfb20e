#include "apps/package/viewer/viewer.h"

#include "apps/package/cards/counter_card.h"
#include "apps/package/cards/service_card.h"
#include "apps/package/edition/package_files.h"
#include "apps/package/viewer/package_list.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/windows/commands.h"
#include "shared/database/refusal.h"

#include <QDir>

namespace package {

using namespace windows;

namespace {

struct Viewer {
    OpenPackage& package;
    BrowseView browse{package.table(), package.order(), packageColumns(CompanyRows::Plain)};
};

const Command<Viewer> buttons[] = {
    {.caption = u"View electronic and mechanic counters",
     .tooltip = u" [Tab], V] ; View counters ; Pregled brojača ",
     .keys = {"V", "Tab"},
     .share = 9,
     .run = [](Viewer& viewer) { PACKAGE_EDIT(viewer.package, viewer.browse.current()); },
     .font = "13.Verdana Bold",
     .onRow = true},
    {.picture = "225",
     .tooltip = u" [S] ; View Service book ; Vidi servisnu knjižicu ",
     .keys = "S",
     .run = [](Viewer& viewer) { PACKAGE_SERVICE(viewer.browse.row()); }},
    {.picture = "224", .tooltip = u" [F1]  Help ", .keys = "F1", .run = [](Viewer&) { HELP1(); }},
    {.picture = "223", .tooltip = u" [Esc]  Exit ", .keys = "Esc", .closes = true},
};

} // namespace

void PACKAGE_VIEW(const QString& file, const QString& title)
{
    if (!files::exists(file) && files::native(file) == files::native(inPackageFolder(SOLVAR))) {
        boxes::C_GRESKA(u"[Company package] is not forming"_s, u"STOP"_s);
        return;
    }
    OpenPackage package(file);
    if (!database::okOrReport(package.result(), file))
        return;

    Viewer viewer{package};
    viewer.browse.goFirst();
    Form form({.title = QString(title + u' ' + countText(package.table().count())),
               .cellsWide = 102,
               .cellsHigh = 20.4,
               .opensAt = 1.6});
    form.add(Label{.at = cells(1, 1, 58.5, 1.1),
                   .text = title,
                   .font = u"13.Verdana Bold"_s,
                   .colour = Colours{darkRed, windowGround}});
    form.add(Label{.at = cells(1, 60, 41, 1.1),
                   .text = QDir::toNativeSeparators(files::native(file)),
                   .font = u"8.Consolas"_s,
                   .colour = Colours{darkGrey, windowGround}});
    Commands commands(form, viewer);
    commands.addList(cells(2.5, 1, 100, 15), viewer.browse);
    commands.addToolbar({.at = cells(18, 1, 100, 2)}, buttons);
    form.run();
}

} // namespace package
