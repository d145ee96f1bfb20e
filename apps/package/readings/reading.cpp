#include "apps/package/readings/reading.h"

#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/database/fields.h"

#include <algorithm>

namespace package {

using namespace database;
using tables::Row;

Row newReading(const Row& last, const QDateTime& now)
{
    Row reading(last.structure(), 0, last.bytes());
    reading.setMarkedDeleted(false);
    reading.set(DAT0_, last.date(DAT1_));
    reading.set(DAT1_, std::max(last.date(DAT1_), now.date()));
    reading.set(SAT1_, now.time().toString(u"HH:mm"_s));
    reading.set(OPIS_, accounts::newReadingKind);
    for (const Field field : {DATOTP_, DATNAB_, DAT3_, DAT2_})
        reading.set(field, QDate());
    for (const Field field : {ZNAK_, FLAG_})
        reading.set(field, QStringView());

    const auto zero = [&](std::initializer_list<Field> fields) {
        for (const Field field : fields)
            (void)reading.setWhole(field, 0); // 0 fits everywhere
    };
    for (const accounts::CounterPair& pair : accounts::counterPairs)
        zero({pair.in, pair.out, pair.inPeriod, pair.outPeriod, pair.profit});
    zero({GAME_, GAMED_, MISTERY_, MISD_, MIS_, GAME1_, GAME1D_, MISTERY1_, MIS1D_, MIS1_});
    zero({DAYS_, PROV0_, PROV1_, MERVO_});
    return reading;
}

qint64 profitLessTax(const Row& reading)
{
    return accounts::secondCommissionBase(reading.hundredths(ZARA1_), reading.hundredths(PROV0_));
}

qint64 netProfit(const Row& reading)
{
    return text::subtract(profitLessTax(reading), reading.hundredths(PROV1_));
}

} // namespace package
