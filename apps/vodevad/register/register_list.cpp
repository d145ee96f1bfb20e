#include "apps/vodevad/register/register_list.h"

#include "apps/vodevad/register/register_columns.h"
#include "platform/boxes/boxes.h"
#include "platform/windows/form.h"
#include "shared/database/database.h"
#include "shared/settings/language.h"

namespace register_list {

using namespace windows;
using database::Records;

namespace {

constexpr double listWidth = 98;

} // namespace

bool UNIT_SPISAK(const session::Session& session, bool, Records records)
{
    const QString& folder = session.data.folder;
    if (const tables::Result made = database::XX__INIT(folder); !made)
        boxes::C_GRESKA(made.detail());
    tables::Table machines(folder, machineTable(records));
    if (!machines) {
        boxes::S_NET();
        return false;
    }
    const RegisterContext context{.records = records, .columns = PROCITAJ_PODESAVANJE_BROWSERA(folder)};
    BrowseView browse(machines, machines.orderBy(database::byName), columns(registerColumns, context));
    Form form({.title = QStringLiteral("| UNIT Registry | "), .cellsWide = listWidth + 4, .cellsHigh = 22});
    form.focus(form.add(cells(1, 2, listWidth, 15), browse));
    form.add(Button{.keys = "Esc", .action = [&] { form.close(); }});
    form.run();
    return true;
}

} // namespace register_list
