#include "shared/settings/period.h"

#include "platform/boxes/boxes.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/settings/settings.h"

namespace settings {
namespace {

QString padded(int number, int width)
{
    return QString::number(number).rightJustified(width, u'0');
}

} // namespace

Period REPORT_PERIOD()
{
    switch (Period::Kind(periodKind.get())) {
    case Period::Kind::Full: return fullPeriod();
    case Period::Kind::Dates: {
        const boxes::DateRange range = boxes::PERIOD_IZ_TABELE();
        return periodOfDates(range.from, range.to);
    }
    case Period::Kind::BillingMonth: break;
    }
    return periodOfBill(storedBillingMonth()); // also for a number that is none
}

bool storePeriodKind(Period::Kind kind)
{
    return periodKind.set(int(kind));
}

BillingMonth storedBillingMonth()
{
    return {.month = int(billMonth.get()), .year = int(billYear.get())};
}

bool storeBillingMonth(BillingMonth chosen)
{
    return billMonth.set(chosen.month) && billYear.set(chosen.year);
}

Period fullPeriod()
{
    const QDate today = text::today();
    return {
        .from = today, .to = today, .month = today.month(), .year = today.year(), .text = u"Report for Full period"_s};
}

Period periodOfDates(QDate from, QDate to)
{
    Period period = fullPeriod();
    period.kind = Period::Kind::Dates;
    period.from = from;
    period.to = to;
    period.text = from == to ? QString(u"Report for Day  "_s + text::dateText(to))
                             : QString(u"Report for Period  "_s + text::dateText(from) + " - " + text::dateText(to));
    return period;
}

Period periodOfBill(BillingMonth bill)
{
    const QDate first(bill.year, bill.month, 1);
    return {.kind = Period::Kind::BillingMonth,
            .from = first,
            .to = first.addMonths(1).addDays(-1),
            .month = bill.month,
            .year = bill.year,
            .text = u"Report for Bill period  ( "_s + padded(bill.month, 2) + " )  " + padded(bill.year, 4)};
}

QString tableText(const Period& period)
{
    const auto name = [&period]() -> QString {
        switch (period.kind) {
        case Period::Kind::Full: return u"Full period"_s;
        case Period::Kind::Dates: return u"Period "_s + text::dateText(period.from) + " - " + text::dateText(period.to);
        case Period::Kind::BillingMonth: break;
        }
        return u"Bill period "_s + padded(period.month, 2) + " - " + padded(period.year, 4);
    };
    return name() + period.remark;
}

int billingYear(QDate reading, int billingMonth)
{
    const int monthsLater = billingMonth - reading.month();
    return reading.year() - (billingMonth <= 12 && monthsLater > 6) + (billingMonth >= 1 && monthsLater < -6);
}

bool itemInPeriod(const Period& period, QDate reading, int billingMonth)
{
    switch (period.kind) {
    case Period::Kind::Full: return true;
    case Period::Kind::Dates: return reading.isValid() && reading >= period.from && reading <= period.to;
    case Period::Kind::BillingMonth: break;
    }
    return reading.isValid() && billingMonth == period.month && billingYear(reading, billingMonth) == period.year;
}

} // namespace settings
