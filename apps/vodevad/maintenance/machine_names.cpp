#include "apps/vodevad/maintenance/machine_names.h"

#include "platform/text/code_page.h"
#include "shared/database/fields.h"

namespace maintenance {

using namespace database;

namespace {

// Only the parts that the card has.
QString nameOfParts(const tables::Row& machine, int scheme)
{
    const auto part = [&](Field field) {
        const QString text = machine.text(field).trimmed();
        return text.isEmpty() ? text : u'<' + text + u'>';
    };
    const QString inside =
        (scheme == 2 ? QString() : part(SERBR1_)) + part(TIP3_) + (scheme == 4 ? part(TIP2_) : QString());
    return (machine.text(TIP1_).trimmed() + u' ' + inside).trimmed();
}

} // namespace

QString machineName(const tables::Row& machine, int scheme)
{
    QString name = nameOfParts(machine, scheme);
    if (name.isEmpty())
        name = machine.text(ROBN_);
    return scheme == 1 ? text::upper(name) : name;
}

} // namespace maintenance
