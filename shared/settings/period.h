// The period that reports work on. A window that names one hands exactly this one to what it opens: another program at
// the same workplace may have chosen another one meanwhile.
#pragma once

#include <QDate>
#include <QString>

namespace settings {

struct Period {
    enum class Kind { Full, Dates, BillingMonth };

    Kind kind = Kind::Full;
    QDate from, to; // its first and last day; for the full period both are today
    int month = 0;  // BillingMonth; otherwise the present month and year
    int year = 0;
    QString text;        // "Report for Period  01.03.2012 - 31.03.2012", shown and printed
    QString remark = {}; // what it and each other name of the period ends with
};

Period REPORT_PERIOD(); // as the user chose it last for the whole program

// Keep a choice that the user has made in its dialog; false = it could not be stored. A range of dates is kept by its
// picker (PERIOD_DATUMA2), a billing month by storeBillingMonth().
bool storePeriodKind(Period::Kind kind);

struct BillingMonth {
    int month = 0;
    int year = 0;
};
BillingMonth storedBillingMonth(); // 0 = never chosen
bool storeBillingMonth(BillingMonth chosen);

Period fullPeriod();
Period periodOfDates(QDate from, QDate to);
Period periodOfBill(BillingMonth bill);

// What a table made for the period is labelled with: "Full period", "Period 01.03.2012 - 31.03.2012",
// "Bill period 03 - 2012".
QString tableText(const Period& period);

// The year that brings the billing month nearest to the reading: November read in January is last year's. Numbers above
// 12 are no months, and belong to the year of the reading.
int billingYear(QDate reading, int billingMonth);

// Whether an account item belongs to the period. One without a reading date belongs to the full period alone.
bool itemInPeriod(const Period& period, QDate reading, int billingMonth);

} // namespace settings
