#include "apps/vodevad/maintenance/machine_names.h"

#include "platform/text/code_page.h"
#include "shared/database/fields.h"

namespace maintenance {

using namespace database;

QString machineName(const tables::Row& machine, int scheme)
{
    const auto part = [&](Field field) { return machine.text(field).trimmed(); };
    const QString cabinet = part(TIP1_), serial = part(SERBR1_), software = part(TIP3_);
    switch (scheme) {
    case 1: return text::upper(cabinet + " <" + serial + "><" + software + ">");
    case 2: return cabinet + " <" + software + ">";
    case 3: return cabinet + " <" + serial + "><" + software + ">";
    case 4: return cabinet + " <" + serial + "><" + software + "><" + part(TIP2_) + ">";
    default: return {};
    }
}

} // namespace maintenance
