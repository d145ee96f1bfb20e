#include "shared/accounts/reading/reading_checks.h"

#include "platform/text/literals.h"
#include "platform/text/numbers.h"

namespace accounts {

QString PROVERA(qint64 previous, qint64 typed, int decimals)
{
    if (typed >= previous)
        return {};
    const QString value = text::numberText(previous, decimals);
    return u"Ovaj broj ovde ne sme biti manji od prethodnog broja: \t"_s + value
           + u"\rThis number may not be lower than the previous number: \t"_s + value
           + u"\r \rCancelling the button Cancel - Prekid sa Cancel\r \r"
             "Broj je upisan kako je otkucan. Ako je pogrešan, ispravite ga.\r"
             "The number is stored as typed. If it is wrong, correct it."_s;
}

} // namespace accounts
