#include "apps/vodevad/entry/clear_memory.h"

#include "apps/vodevad/entry/entry_header.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "platform/users/access.h"
#include "shared/accounts/reading/clear_memory.h"
#include "shared/accounts/reading/operation_types.h"

#include <algorithm>

namespace entry {

using namespace accounts;
using namespace database;

namespace {

bool hasInOrOut(const tables::Row& reading)
{
    return reading.hundredths(ULAZ1_) != 0 || reading.hundredths(IZLA1_) != 0;
}

bool isAtZero(const tables::Row& reading, Meters meters)
{
    return std::ranges::all_of(counterPairs, [&](const CounterPair& pair) {
        return pair.meters() != meters || (reading.hundredths(pair.in) == 0 && reading.hundredths(pair.out) == 0);
    });
}

// A reading that was taken before the clearing holds money, and it is the clearing that needs a reading of its own.
// Also without a profit: behind a clear memory that nobody has entered yet, its counters are lower and count 0.
bool mayLoseCounters(EntryWork& work, const QString& title)
{
    const auto shown = [&](Field field) { return text::numberText(work.item.row().hundredths(field), 2); };
    const boxes::TypesOn typesOn;
    const bool loses = boxes::wantsRisk(
        u"This reading has IN %1, OUT %2 and a profit of %3.;"
        "With its counters at 0 that is lost.;"
        "Keep the reading: it stays PLAY. Close it, press NEW, then EDIT,;"
        "and clear there: A = CMC, then E = day of clearing.; ;"
        "Ovo čitanje ima IN %1, OUT %2 i zaradu %3.;"
        "Sa brojačima na nuli to je izgubljeno.;"
        "Sačuvajte čitanje: ostaje PLAY. Zatvorite ga, pritisnite NEW, pa EDIT,;"
        "i tamo nulirajte: A = CMC, pa E = dan nuliranja."_s.arg(shown(ULAZ1_), shown(IZLA1_), shown(ZARA1_)),
        title, u"Keep - Sačuvaj"_s, u"Lose - Izgubi"_s);
    if (!loses && work.item.store([](tables::Row& item) { item.set(OPIS_, operationTypes.front().code); }))
        work.calculate();
    return loses;
}

void clear(EntryWork& work, Meters meters, const QString& title, const QString& counters)
{
    if (kindOf(work.item.row().text(OPIS_)) != ReadingKind::ClearMemory) {
        if (work.item.store([](tables::Row& item) { item.set(DAT2_, QDate()); }))
            boxes::C_GRESKA(u"Description operation must be: Clear Memory\r"
                            "Opis operacije mora biti: Clear Memory"_s,
                            u"STOP"_s);
        return;
    }
    if (meters == Meters::Electronic && hasInOrOut(work.item.row())) {
        if (!mayLoseCounters(work, title))
            return;
    } else if (!isAtZero(work.item.row(), meters) // else there is nothing to ask, and who types on loses no key
               && !boxes::F_ND(
                   counters
                       + u"\r \rIN and OUT and BET and WIN counters, being placed on the value of ZERO.\r \r"
                         "Brojači IN i OUT i brojači BET i WIN biće postavljeni na vrednost NULA."_s,
                   {}, u"X"_s, title))
        return;
    const std::optional<QDate> day = boxes::pickDate(work.item.row().date(DAT1_));
    if (day && isReadingDate(*day) && work.item.store([&](tables::Row& item) { clearMemory(item, meters, *day); }))
        countFromItsDate(work);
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
