#include "shared/accounts/reading/reading_checks.h"

#include "platform/text/literals.h"
#include "platform/text/numbers.h"

namespace accounts {

QString PROVERA(qint64 previous, qint64 typed, int decimals)
{
    return typed < previous ? u"Manji od %1;Lower than %1"_s.arg(text::numberText(previous, decimals)) : QString();
}

} // namespace accounts
