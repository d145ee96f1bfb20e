#include "shared/accounts/reading/counter_warning.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/reading_checks.h"

namespace accounts {

void warnOfLower(QStringView operation, qint64 before, qint64 typed, int decimals)
{
    if (!isLower(kindOf(operation), before, typed))
        return;
    boxes::TON_GRESKE();
    boxes::C_GRESKA(PROVERA(before, typed, decimals), u"Error - Greška"_s, boxes::Typing::GoesOn);
}

windows::Colours counterColours(QStringView operation, qint64 before, qint64 typed)
{
    const bool isMarked = typed != 0 && isLower(kindOf(operation), before, typed);
    return isMarked ? windows::Colours{windows::readableText, windows::pink} : windows::Colours{};
}

} // namespace accounts
