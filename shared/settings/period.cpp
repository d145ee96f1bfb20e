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
    const QDate today = text::today();
    Period period{.from = today, .to = today, .month = today.month(), .year = today.year(), .text = {}};
    switch (periodKind.get()) {
    case 0: period.text = u"Report for Full period"_s; break;
    case 1: {
        const boxes::DateRange range = boxes::PERIOD_IZ_TABELE();
        period.kind = Period::Kind::Dates;
        period.from = range.from;
        period.to = range.to;
        period.text =
            range.from == range.to
                ? QString(u"Report for Day  "_s + text::dateText(range.to))
                : QString(u"Report for Period  "_s + text::dateText(range.from) + " - " + text::dateText(range.to));
        break;
    }
    default: {
        const BillingMonth bill = storedBillingMonth();
        period.kind = Period::Kind::BillingMonth;
        period.month = bill.month;
        period.year = bill.year;
        period.text = u"Report for Bill period  ( "_s + padded(bill.month, 2) + " )  " + padded(bill.year, 4);
    }
    }
    return period;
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
    return {};
}

Period periodOfDates(QDate from, QDate to)
{
    return {.kind = Period::Kind::Dates, .from = from, .to = to, .text = {}};
}

Period periodOfBill(BillingMonth bill)
{
    return {
        .kind = Period::Kind::BillingMonth, .from = {}, .to = {}, .month = bill.month, .year = bill.year, .text = {}};
}

QString tableText(const Period& period)
{
    switch (period.kind) {
    case Period::Kind::Full: return u"Full period"_s;
    case Period::Kind::Dates: return u"Period "_s + text::dateText(period.from) + " - " + text::dateText(period.to);
    case Period::Kind::BillingMonth: break;
    }
    return u"Bill period "_s + padded(period.month, 2) + " - " + padded(period.year, 4);
}

bool itemInPeriod(const Period& period, QDate reading, int billingMonth)
{
    switch (period.kind) {
    case Period::Kind::Full: return true;
    case Period::Kind::Dates: return reading.isValid() && reading >= period.from && reading <= period.to;
    case Period::Kind::BillingMonth: break;
    }
    const int year = reading.year() - (billingMonth == 12 && reading.month() == 1 ? 1 : 0);
    return reading.isValid() && billingMonth == period.month && year == period.year;
}

} // namespace settings
