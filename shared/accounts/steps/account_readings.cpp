#include "shared/accounts/steps/account_readings.h"

#include "shared/accounts/account/account_rules.h"
#include "shared/database/fields.h"

namespace accounts {

using namespace database;
using tables::Row;

ItemValues AccountReadings::countedFrom(const Row& reading) const
{
    CountedFrom<ItemValues> from;
    for (const Row& each : readings)
        if (each.record() != reading.record() && placeOf(each) < placeOf(reading))
            from.pass(ItemValues::of(each));
    return from.of(reading);
}

QString AccountReadings::companyLeftAfter(QDate day) const
{
    QDate left;
    QString company;
    for (const Row& each : readings)
        if (const QDate marked = each.date(DAT3_); marked > day && (!left.isValid() || marked < left)) {
            left = marked;
            company = each.text(VEZA_).trimmed();
        }
    return company;
}

} // namespace accounts
