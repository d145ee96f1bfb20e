// The balance of an open account: what was paid in and out between its first and last reading, as one text.
#pragma once

#include "platform/tables/row.h"

#include <QString>

#include <span>

namespace accounts {

struct BalanceHeading {
    QString machine; // code
    QString line1, line2;
    QString company, companyNumber;
    QString venue;
};

struct AccountBalance {
    QString title; // of the box
    QString text;  // lines end at ";"
    QString file;  // "Print" writes fileText there and shows it
    QString fileText;
};

// The items by reading date; `ratio` is that of the counter card.
AccountBalance UNIT_RACUN_SALDO(std::span<const tables::Row> items, const BalanceHeading& heading, qint64 ratio);

// Tells whether both profits agree, in three lines; profits in hundredths.
QString DIGITALNI_MEHANICKI_ODNOS(qint64 electronic, qint64 mechanical, qint64 ratio);

} // namespace accounts
