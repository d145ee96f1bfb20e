#include "apps/package/exchange/package_lists.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/import.h"
#include "apps/package/exchange/messages.h"
#include "apps/package/exchange/received_packages.h"
#include "apps/package/viewer/viewer.h"
#include "platform/text/dates.h"
#include "platform/windows/browse.h"
#include "platform/windows/commands.h"
#include "shared/transfer/transfer.h"

#include <QSet>

namespace package {

using namespace windows;
using tables::Row;

namespace {

constexpr double thor = 86; // width of the list and its toolbar
constexpr const char* buttonFont = "13.Verdana Bold";

// A browse stands on a table; row n of this one stands for file n.
constexpr tables::FieldSpec noFields[] = {{{"ROW_"}, tables::FieldType::Text, 1}};
constexpr tables::TableLayout rowsOnly{"LIST.DBF", noFields};

struct PackageList {
    explicit PackageList(PackageFiles packages) : aDir(std::move(packages))
    {
        for (qsizetype i = 0; i < aDir.size(); ++i) {
            Row row = rows.blank();
            std::ignore = rows.append(row); // in memory
        }
    }

    const files::FolderFile& file(const Row& row) const { return aDir[row.record() - 1]; }

    PackageFiles aDir;
    tables::Table rows = tables::Table::inMemory(rowsOnly);
    bool hasMarks = false;
    QSet<tables::RecordNumber> marked;
};

const Column<PackageList> packageColumns[] = {
    {.header = u"*",
     .characters = 3,
     .picture = [](const Row& row,
                   const PackageList& list) { return list.marked.contains(row.record()) ? u"61"_s : u"62"_s; },
     .shown = [](const PackageList& list) { return list.hasMarks; }},
    {.header = u"No",
     .value = [](const Row& row, const PackageList&) { return QString::number(row.record()); },
     .characters = 5},
    {.header = u"Name",
     .value = [](const Row& row, const PackageList& list) { return list.file(row).name; },
     .characters = 25},
    {.header = u"Date",
     .value = [](const Row& row, const PackageList& list) { return text::dateText(list.file(row).date); },
     .characters = 11},
    {.header = u"Time",
     .value = [](const Row& row, const PackageList& list) { return list.file(row).time; },
     .characters = 9},
    {.header = u"Size",
     .value = [](const Row& row,
                 const PackageList& list) { return QString::number(list.file(row).size).rightJustified(10); },
     .characters = 11},
};

void HELP1()
{
    boxes::C__PROCITAJ(
        uR"(The list of package [Roduzuve packages] contains only those packages that are not yet connected
to the central database.
The contents of each package can be viewed when the package selects and when you press [Enter].
The package is marked by placing the mark in the first column when you press [Tab].
One or more of marked package will be added to the central database when you press [Insert].
Each package is added to the central database is automatically deleted from computer disk and
also from the list package [Roduzuve packages].
Each package is deleted from computer disk from the list of previously recorded automatically in
the archive package in the folder RODUZUVE \ ARCHIVE where kept permanently.

Spisak paketa [Roduzuve packages] sadrži samo one pakete koji još nisu priključeni centralnoj
bazi podataka.
Sadržaj svakog paketa se može pregledati kada se paket selektuje i kada se pritisne [Enter].
Paket se označava postavljanjem oznake u prvu kolonu kada se pritisne [Tab].
Jedan ili više označenih paketa biće dodati centralnoj bazi podataka kada se pritisne [Insert].
Svaki paket koji se doda centralnoj bazi podataka automatski se obriše sa diska računara a takođe
i iz  iz spiska paketa [Roduzuve packages].
Svaki paket koji se obriše sa diska računara i iz spiska, prethodno se automatski snimi u arhivu
paketa u folder RODUZUVE\ARHIVA gde se trajno čuva.)"_s.replace(u'\n', u'\r'),
        u"[Roduzuves package]"_s, {}, u"H"_s, u"B"_s);
}

struct ListWork {
    explicit ListWork(PackageFiles packages) : list(std::move(packages)) {}

    void PACKAGE_SHOW()
    {
        const QString name = list.file(browse.row()).name;
        if (transfer::packageKind(name) == transfer::PackageKind::CounterBook)
            PACKAGE_VIEW(inPackageFolder(name), u"RODUZUVE PACKAGE  "_s + name);
        else
            boxes::C_PORUKA(u"View service book can only be from the counter book"_s, u"Stop"_s);
    }

    void turnMark(int hertz)
    {
        if (!list.marked.remove(browse.current()))
            list.marked << browse.current();
        browse.redrawRow();
        boxes::tone(hertz);
    }

    void importMarked()
    {
        QMap<int, QString> names;
        for (const tables::RecordNumber number : std::as_const(list.marked))
            names[static_cast<int>(number)] = list.aDir[number - 1].name;
        RESTARTUJ = true;
        RODUZUVE_PACKAGES_APPEND_IN_DATABASE(dataFolder, names);
    }

    PackageList list;
    BrowseView browse{list.rows, list.rows.recordOrder(), columns(packageColumns, list)};
    QString dataFolder;
    bool RESTARTUJ = false; // the list is out of date
};

const Command<ListWork> exitCommand{.picture = "223", .tooltip = u" [Esc]  Exit ", .keys = "Esc", .closes = true};

const Command<ListWork> serverCommands[] = {
    {.caption = u"View Roduzuves packages on the internet", .share = 10, .font = buttonFont},
    {.picture = "224", .tooltip = u" [F1]  Help ", .keys = "F1", .run = [](ListWork&) {}},
    exitCommand,
};

const Command<ListWork> managerCommands[] = {
    {.caption = u"View package",
     .tooltip = u" [Eter] ; View selected [Roduzuve package] ; Pregled selektovanog [Roduzuve package] ",
     .share = 5,
     .run = &ListWork::PACKAGE_SHOW,
     .font = buttonFont,
     .onRow = true},
    {.caption = u"Add into database",
     .tooltip = u" [Tab] mark and [INS] Add ; Add into database mark [Roduzuve package] ;"
                u" Pripoji bazi podataka označene [Roduzuve package] ",
     .keys = "Insert",
     .share = 5,
     .run = &ListWork::importMarked,
     .font = buttonFont,
     .closes = true},
    {.picture = "224", .tooltip = u" [F1]  Help ", .keys = "F1", .run = [](ListWork&) { HELP1(); }},
    exitCommand,
};

const Command<ListWork> managerKeys[] = {{.keys = "Tab", .run = [](ListWork& work) { work.turnMark(3000); }}};

void show(ListWork& work, const QString& title, Commands<ListWork>::Table buttons, Commands<ListWork>::Table keys = {})
{
    Form form({.title = title, .cellsWide = thor + 4, .cellsHigh = 19.4});
    form.add(Label{.at = cells(0.6, 2),
                   .text = u"[Roduzuves package]"_s,
                   .font = QLatin1String(buttonFont),
                   .colour = Colours{darkRed}});
    Commands commands(form, work);
    commands.addList(cells(2.2, 2, thor, 14.2), work.browse);
    commands.addToolbar({.at = cells(16.8, 2, thor, 2)}, buttons);
    commands.addKeys(keys);
    form.run();
}

// True = the list has to be made anew.
bool RODUZUVE_PACKAGES_MANAGER1(const QString& dataFolder)
{
    ListWork work(waitingPackages());
    if (work.list.aDir.isEmpty()) {
        showFailure(u"No [Roduzuve package] to add to database;Download [Roduzuve package] from Internet; "_s,
                    u"Add into database", cancelButton);
        return false;
    }
    work.dataFolder = dataFolder;
    work.list.hasMarks = true;
    work.browse.onClick = [&work](int column) {
        if (column == 0)
            work.turnMark(2000);
    };
    work.browse.refresh();
    show(work, u"View and add into database roduzuve package"_s, managerCommands, managerKeys);
    return work.RESTARTUJ;
}

} // namespace

void RODUZUVE_PACKAGES_SHOW_FTP(const Edition& edition, const QString& dataFolder)
{
    if (const std::optional<PackageFiles> packages = packagesOnServer(edition, dataFolder)) {
        ListWork work(*packages);
        show(work, u"View roduzuve package on the internet"_s, serverCommands);
    }
}

void RODUZUVE_PACKAGES_MANAGER(const QString& dataFolder)
{
    RODUZUVE_PACKAGES_MANAGER0();
    while (RODUZUVE_PACKAGES_MANAGER1(dataFolder)) {
    }
}

} // namespace package
