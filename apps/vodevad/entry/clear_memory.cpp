#include "apps/vodevad/entry/clear_memory.h"

#include "apps/vodevad/entry/entry_header.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/accounts/reading/clear_memory.h"
#include "shared/accounts/reading/operation_types.h"

namespace entry {

using namespace accounts;
using namespace database;

namespace {

void clear(EntryWork& work, Meters meters, const QString& title, const QString& counters)
{
    const tables::Row reading = work.item.row();
    if (kindOf(reading.text(OPIS_)) != ReadingKind::ClearMemory) {
        if (work.item.store([](tables::Row& item) { item.set(DAT2_, QDate()); }))
            boxes::C_GRESKA(u"Description operation must be: Clear Memory\r"
                            "Opis operacije mora biti: Clear Memory"_s,
                            u"STOP"_s);
        return;
    }
    const QString question = counters
                             + u"\r \rIN and OUT and BET and WIN counters, being placed on the value of ZERO.\r \r"
                               "Brojači IN i OUT i brojači BET i WIN biće postavljeni na vrednost NULA."_s;
    if (!boxes::F_ND(question, {}, u"X"_s, title))
        return;
    const QDate cleared = reading.date(DAT2_);
    const std::optional<QDate> day = boxes::pickDate(cleared.isValid() ? cleared : reading.date(DAT1_));
    if (day && isReadingDate(*day) && work.item.store([&](tables::Row& item) { clearMemory(item, meters, *day); }))
        work.calculate();
}

} // namespace

void _LISTA_DATUMA_NULIRANJA(EntryWork& work)
{
    clear(work, Meters::Electronic, u"Clear Memory - Zeroing - electronic counters"_s,
          u"E L E C T R O N I C  C O U N T E R S:"_s);
}

void _LISTA_DATUMA_NULIRANJA_MECHANIC(EntryWork& work)
{
    if (users::C__SIFRA(users::maintenanceLevel, u"Password:"_s))
        clear(work, Meters::Mechanical, u"Clear Memory - Zeroing - mechanical counters"_s,
              u"M E C H A N I C A L  C O U N T E R S:"_s);
}

} // namespace entry
