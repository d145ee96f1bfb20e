#include "shared/accounts/reading_checks.h"

#include "platform/text/numbers.h"

namespace accounts {

QString PROVERA(qint64 previous, qint64 typed, int decimals)
{
    if (typed >= previous)
        return {};
    const QString value = text::numberText(previous, decimals);
    return QStringLiteral("Ovaj broj ovde ne sme biti manji od prethodnog broja: \t") + value
           + QStringLiteral("\rThis number may not be lower than the previous number: \t") + value
           + QStringLiteral("\r \rCancelling the button Cancel - Prekid sa Cancel");
}

} // namespace accounts
