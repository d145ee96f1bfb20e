#include "apps/vodevad/maintenance/machine_names.h"

#include "platform/text/code_page.h"
#include "shared/database/fields.h"

namespace maintenance {

using namespace database;

namespace {

QString nameOfParts(const tables::Row& machine, int scheme)
{
    const auto part = [&](Field field) { return machine.text(field).trimmed(); };
    const QString cabinet = part(TIP1_), serial = part(SERBR1_), software = part(TIP3_);
    switch (scheme) {
    case 2: return cabinet + " <" + software + ">";
    case 4: return cabinet + " <" + serial + "><" + software + "><" + part(TIP2_) + ">";
    default: return cabinet + " <" + serial + "><" + software + ">";
    }
}

} // namespace

QString machineName(const tables::Row& machine, int scheme)
{
    QString name = nameOfParts(machine, scheme);
    if (QString(name).remove(u'<').remove(u'>').trimmed().isEmpty())
        name = machine.text(ROBN_);
    return scheme == 1 ? text::upper(name) : name;
}

} // namespace maintenance
