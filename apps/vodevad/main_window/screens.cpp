#include "apps/vodevad/main_window/screens.h"

#include "apps/vodevad/books/book_prints.h"
#include "apps/vodevad/collector_lists/collector_lists.h"
#include "apps/vodevad/control_tables/tables_window.h"
#include "apps/vodevad/maintenance/special_operations.h"
#include "apps/vodevad/photos/photo_import.h"
#include "apps/vodevad/register/history_boxes.h"
#include "apps/vodevad/register/register_list.h"
#include "apps/vodevad/tree/tree_window.h"

namespace main_window {

void machineRegister(Desk& desk)
{
    register_list::UNIT_SPISAK(desk.session);
}

void machineHistory(Desk& desk)
{
    register_list::UNIT_SPISAK(desk.session, true, database::Records::History);
}

void machineTree(Desk& desk)
{
    tree::TREEMENU(desk.session);
}

void controlTables(Desk& desk)
{
    control_tables::UNIT_ALL_SPISAK(desk.session);
}

void venueServiceBooks(Desk& desk)
{
    books::STAMPAJ__SERVISNU_KNJIZICU_OBJEKTA_HTML(desk.session.data.folder);
}

void collectorLists(Desk& desk)
{
    collector_lists::RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1(desk.session.data.folder);
}

void specialOperations(Desk& desk)
{
    maintenance::MENI_DBF_SPECIAL_OPERATIONS(desk.session.data.folder,
                                             [&desk] { register_list::OBRISI_KOMPLETNU_HISTORY(desk.session); });
}

void downloadPhotos(Desk& desk)
{
    photos::PREUZMI_FOTOGRAFIJE(desk.session.data);
}

} // namespace main_window
