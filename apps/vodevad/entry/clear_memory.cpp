#include "apps/vodevad/entry/clear_memory.h"

#include "apps/vodevad/entry/entry_header.h"
#include "platform/access/access.h"
#include "platform/boxes/boxes.h"
#include "shared/accounts/clear_memory.h"

namespace entry {

using namespace accounts;
using namespace database;

namespace {

void clear(EntryWork& work, Meters meters, const QString& title, const QString& counters)
{
    if (!isClearMemory(work.item.row())) {
        if (work.item.store([](tables::Row& item) { item.set(DAT2_, QDate()); }))
            boxes::C_GRESKA(QStringLiteral("Description operation must be: Clear Memory\r"
                                           "Opis operacije mora biti: Clear Memory"),
                            QStringLiteral("STOP"));
        return;
    }
    if (!boxes::F_ND(counters
                         + QStringLiteral("\r \rIN and OUT and BET and WIN counters, being placed on the value of ZERO.\r \r"
                                          "Brojači IN i OUT i brojači BET i WIN biće postavljeni na vrednost NULA."),
                     {}, QStringLiteral("X"), title))
        return;
    const std::optional<QDate> day = boxes::pickDate(work.item.row().date(DAT2_));
    if (day && isReadingDate(*day) && work.item.store([&](tables::Row& item) { clearMemory(item, meters, *day); }))
        work.calculate();
}

} // namespace

void _LISTA_DATUMA_NULIRANJA(EntryWork& work)
{
    clear(work, Meters::Electronic, QStringLiteral("Clear Memory - Zeroing - electronic counters"),
          QStringLiteral("E L E C T R O N I C  C O U N T E R S:"));
}

void _LISTA_DATUMA_NULIRANJA_MECHANIC(EntryWork& work)
{
    if (users::C__SIFRA(7, QStringLiteral("Password:")))
        clear(work, Meters::Mechanical, QStringLiteral("Clear Memory - Zeroing - mechanical counters"),
              QStringLiteral("M E C H A N I C A L  C O U N T E R S:"));
}

} // namespace entry
