#include "apps/vodevad/register/machine_search.h"

#include "apps/vodevad/register/machine_set.h"
#include "platform/boxes/boxes.h"
#include "shared/database/fields.h"

namespace register_list {

QString askPartOfName()
{
    return boxes::EZADAJ(QString(20, u' '), u"NAME: traži po delu naziva"_s, u"Search by part name"_s).trimmed();
}

QString askCode()
{
    const QString typed = boxes::EUPIS0(QString(5, u' '), u"CODE:"_s).trimmed();
    if (typed.isEmpty())
        return {};
    qint64 number = 0;
    for (const QChar character : typed) {
        if (character < u'0' || character > u'9')
            break;
        number = number * 10 + character.digitValue();
    }
    return codeText(number);
}

void goToName(windows::BrowseView& list, const tables::Table& machines, const tables::Order& order,
              const QString& wanted)
{
    tables::RecordNumber found = 0;
    machines.forEach(order, [&](const tables::Row& machine) {
        if (machine.text(database::ROBN_).contains(wanted))
            found = machine.record();
        return found == 0;
    });
    if (found == 0)
        return boxes::C_PORUKA(u"Not found "_s + wanted, u"Nije nađeno"_s);
    list.go(found);
    boxes::C_PORUKA(u"Found "_s + wanted, u"Nađeno"_s);
}

} // namespace register_list
