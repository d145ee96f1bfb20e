#include "apps/vodevad/entry/entry_form.h"

#include "platform/boxes/boxes.h"
#include "platform/windows/form.h"
#include "shared/database/fields.h"

namespace entry {

using namespace database;

void UPISUSTAVKU(const session::Session&, accounts::AccountWorkCopy& account, tables::RecordNumber item,
                 const EntryMachine&, bool, qint64)
{
    const tables::Row row = account.items().row(item);
    if (!row.exists()) {
        boxes::C_GRESKA(QStringLiteral("Add new items in the Account\rDodaj novu stavku u račun"), QStringLiteral("Stop:"));
        return;
    }
    windows::Form form({.title = QStringLiteral("ITEM on the Account | STAVKA na Računu ") + row.text(ROBS_),
                        .cellsWide = 93, .cellsHigh = 30.9});
    form.run();
}

} // namespace entry
