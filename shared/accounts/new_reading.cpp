#include "shared/accounts/new_reading.h"

#include "platform/boxes/boxes.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/account_rules.h"

namespace accounts {

bool mayTakeDate(QDate last)
{
    const QDate today = text::today();
    if (dateOfNew(last, today) == today)
        return true;
    return boxes::F_ND(u"Poslednje čitanje ima datum %1, a danas je %2.\r"
                       "Jedan od ta dva datuma je pogrešan. Odgovorite Ne, i prvo ispravite njega:\r"
                       "datum čitanja, ili datum računara. Inače i novo čitanje dobija datum %1.\r \r"
                       "The last reading is dated %1, and today is %2.\r"
                       "One of these two dates is wrong. Answer No, and correct that first:\r"
                       "the date of the reading, or that of the computer. Else the new one gets the date %1 too."_s.arg(
                           text::dateText(last), text::dateText(today)),
                       {}, u"X"_s, u"Datum | Date"_s);
}

} // namespace accounts
