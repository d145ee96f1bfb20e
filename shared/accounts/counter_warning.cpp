#include "shared/accounts/counter_warning.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/accounts/reading_checks.h"

namespace accounts {

void warnOfLower(qint64 before, qint64 typed, int decimals)
{
    const QString warning = PROVERA(before, typed, decimals);
    if (warning.isEmpty())
        return;
    boxes::TON_GRESKE();
    boxes::C_GRESKA(warning, u"Error - Greška"_s, boxes::Typing::GoesOn);
}

windows::Colours counterColours(qint64 before, qint64 typed)
{
    const bool isLower = typed != 0 && typed < before;
    return isLower ? windows::Colours{windows::readableText, windows::pink} : windows::Colours{};
}

} // namespace accounts
