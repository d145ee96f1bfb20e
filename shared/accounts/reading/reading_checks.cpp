#include "shared/accounts/reading/reading_checks.h"

#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"

namespace accounts {

QString PROVERA(QStringView operation, qint64 previous, qint64 typed)
{
    // A 0 is mostly one that nobody has typed yet.
    return typed != 0 && isLower(kindOf(operation), previous, typed) ? u"Manji - Lower"_s : QString();
}

} // namespace accounts
