#include "apps/vodevad/collector_lists/uncalled.h"

#include "apps/vodevad/collector_lists/collector_lists.h"
#include "platform/boxes/boxes.h"
#include "platform/boxes/file_boxes.h"
#include "platform/boxes/file_dialogs.h"
#include "platform/tables/remake.h"
#include "platform/tables/table.h"
#include "shared/database/refusal.h"
#include "shared/machine_tables/builders.h"

namespace collector_lists {

using namespace database;

namespace {

bool makeCopy(const QString& folder, const TableLayout& copy)
{
    if (!machine_tables::RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(folder))
        return false;
    const tables::Table made(machine_tables::tablesFolder(), ZUDUVEZE, tables::Access::Reading);
    const auto fill = [&](const tables::AddRow& add) {
        made.forEach([&](const tables::Row& row) {
            add(row);
            return true;
        });
    };
    return okOrReport(made.result(), QString::fromLatin1(ZUDUVEZE.file))
           && okOrReport(tables::remakeTable(machine_tables::tablesFolder(), copy, fill),
                         QString::fromLatin1(copy.file));
}

// Only shows which lists there are.
void INCASATOR()
{
    if (boxes::makeFolderOrReport(listsFolder()))
        boxes::chooseFileToOpen(u"LISTS FOR INCASATORS"_s, listsFolder(), u"*.TXT"_s);
}

int PREGLED_STAMPA_STAMPA_IZLAZ(const QString& title)
{
    return boxes::ALERTBOX({.text = u"View or Print document - Pregled ili štampa"_s,
                            .buttons = QStringList{u"Pregled"_s, u"Izbor printera"_s, u"Štampa"_s, u"Izlaz"_s},
                            .icon = boxes::icons::question,
                            .title = title});
}

bool wantsChosenPrinter()
{
    return boxes::ALERTBOX({.text = u"Štampa na Windows printeru;izabranom sa liste printera"_s,
                            .buttons = QStringList{u"  Da  "_s, u"  Ne  "_s},
                            .title = u"Štampa dokumenta"_s,
                            .libraryPicture = 11004})
           == 1;
}

} // namespace

void RODUZUVE_SPISAK_APARATA_OBJEKTA(const QString& folder)
{
    const TableLayout copy = ZUDUVEZE_DBF("VODEVAD_I.DBF");
    viewOrForm({.form = ListForm::Text,
                .makeTable = [&] { return makeCopy(folder, copy); },
                .table = copy,
                .INCASATOR = INCASATOR});
}

void CSTAMPA1(const QString& file, const QString& title)
{
    const QString shown = file.isEmpty() ? u"Nije fomiran izveštaj u TXT fajlu"_s : file;
    for (;;) {
        switch (PREGLED_STAMPA_STAMPA_IZLAZ(title)) {
        case 1: boxes::LISTAJ(shown); break;
        case 2:
            if (wantsChosenPrinter())
                boxes::printTextFile(shown, 60, 2,
                                     u"INVENTORY LISTS UNIT INTO OBJECT - POPISNA LISTA APARATA U OBJEKTU"_s, {}, 4, 9);
            break;
        case 3: boxes::printTextFile(shown); break;
        default: return;
        }
    }
}

} // namespace collector_lists
