#include "shared/accounts/steps/new_reading.h"

#include "platform/boxes/boxes.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"

namespace accounts {

bool mayTakeDate(QDate last)
{
    const QDate today = text::today();
    if (dateOfNew(last, today) == today)
        return true;
    return boxes::wantsRisk(u"Poslednje čitanje ima datum %1, a danas je %2.;"
                            "Jedan od ta dva datuma je pogrešan: prvo ispravite njega,;"
                            "datum čitanja ili datum računara. Inače i novo čitanje dobija datum %1.; ;"
                            "The last reading is dated %1, and today is %2.;"
                            "One of these two dates is wrong: correct that first,;"
                            "the date of the reading or that of the computer. Else the new one gets %1 too."_s.arg(
                                text::dateText(last), text::dateText(today)),
                            u"Datum | Date"_s, u"Ispravi datum | Correct it"_s, u"Dodaj ipak | Add anyway"_s);
}

} // namespace accounts
