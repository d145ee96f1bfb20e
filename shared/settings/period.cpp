#include "shared/settings/period.h"

#include "platform/boxes/boxes.h"
#include "platform/files/ini.h"
#include "platform/text/dates.h"

namespace settings {
namespace {

const QString section = QStringLiteral("UNIT_RACUN");
const QString file = QStringLiteral("SOLVAR.INI");

QString padded(int number, int width)
{
    return QString::number(number).rightJustified(width, u'0');
}

} // namespace

Period REPORT_PERIOD()
{
    const QDate today = QDate::currentDate();
    Period period{.from = today, .to = today, .month = today.month(), .year = today.year(), .text = {}};
    switch (files::iniNumber(section, QStringLiteral("Account_All_Period_Bill"), file)) {
    case 0:
        period.text = QStringLiteral("Report for Full period");
        break;
    case 1: {
        const boxes::DateRange range = boxes::PERIOD_IZ_TABELE();
        period.kind = Period::Kind::Dates;
        period.from = range.from;
        period.to = range.to;
        period.text = range.from == range.to
            ? QString(QStringLiteral("Report for Day  ") + text::dateText(range.to))
            : QString(QStringLiteral("Report for Period  ") + text::dateText(range.from) + " - " + text::dateText(range.to));
        break;
    }
    default: {
        const BillingMonth bill = storedBillingMonth();
        period.kind = Period::Kind::BillingMonth;
        period.month = bill.month;
        period.year = bill.year;
        period.text = QStringLiteral("Report for Bill period  ( ") + padded(bill.month, 2) + " )  " + padded(bill.year, 4);
    }
    }
    return period;
}

bool storePeriodKind(Period::Kind kind)
{
    return files::writeIniNumber(section, QStringLiteral("Account_All_Period_Bill"), int(kind), file);
}

BillingMonth storedBillingMonth()
{
    return {.month = int(files::iniNumber(section, QStringLiteral("Account_bill_month"), file)),
            .year = int(files::iniNumber(section, QStringLiteral("Account_bill_year"), file))};
}

bool storeBillingMonth(BillingMonth chosen)
{
    return files::writeIniNumber(section, QStringLiteral("Account_bill_month"), chosen.month, file)
        && files::writeIniNumber(section, QStringLiteral("Account_bill_year"), chosen.year, file);
}

bool itemInPeriod(const Period& period, QDate reading, int billingMonth)
{
    switch (period.kind) {
    case Period::Kind::Full:
        return true;
    case Period::Kind::Dates:
        return reading >= period.from && reading <= period.to;
    case Period::Kind::BillingMonth:
        break;
    }
    const int year = reading.year() - (billingMonth == 12 && reading.month() == 1 ? 1 : 0);
    return billingMonth == period.month && year == period.year;
}

} // namespace settings
