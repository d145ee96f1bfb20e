// The 47 totals of a machine's account that prints, control tables and period reports are made of.
#pragma once

#include "platform/tables/row.h"

#include <QDate>
#include <QString>

#include <array>
#include <span>
#include <variant>

namespace accounts {

// Money has two decimals; mechanical counters, days and numbers of things have none.
struct AccountTotals {
    qint64 E_PROFIT = 0, E_PROFIT_INIT = 0, E_PROFIT_TEST = 0;             // electronic IN-OUT; starts and tests apart
    qint64 E_PROVIZIJA0 = 0, E_PROVIZIJA0_INIT = 0, E_PROVIZIJA0_TEST = 0; // commission 1
    qint64 E_PROVIZIJA1 = 0, E_PROVIZIJA1_INIT = 0, E_PROVIZIJA1_TEST = 0; // commission 2
    qint64 N_PROFIT = 0, N_PROVIZIJA0 = 0, N_PROVIZIJA1 = 0;               // without starts and tests
    qint64 proc0_bruto = 0, proc1_bruto = 0, proc0 = 0, proc1 = 0;         // commissions as percentages
    qint64 procx = 0, proc3 = 0, proc2 = 0, proc4 = 0;                     // payouts as percentages
    qint64 zIN = 0, zOUT = 0, zBET = 0, zWIN = 0;                          // electronic
    qint64 wIN = 0, wOUT = 0, wBET = 0, wWIN = 0;                          // mechanical
    qint64 zDAYS = 0, zMESEC = 0;
    qint64 zGAME = 0, zGAME1 = 0, zMIST = 0, zMIST1 = 0, zMIS = 0, zMIS1 = 0;
    QDate PRE_PERIODA;              // the reading before the first item
    QDate BEG_PERIODA, END_PERIODA; // the period: from its first reading to its last one, but see ItemSums::totals()
    QDate END_DAT2, END_DAT3;       // the last dates of a cleared memory and of the history
    qint64 brojac_stavki = 0;
    QString zBELESKA = QString(10, u' ');
    qint64 E_INOUT = 0, E_SOLVAR = 0, M_INOUT = 0,
           M_SOLVAR = 0; // profits: IN-OUT and BET-WIN, electronic and mechanical

    bool operator==(const AccountTotals&) const = default;
};

// All of them in their fixed order.
struct AccountTotal {
    const char* name;
    std::variant<qint64 AccountTotals::*, QDate AccountTotals::*, QString AccountTotals::*> member;
    int decimals = 0;
};
extern const std::array<AccountTotal, 47> accountTotals;

// The last date that the items of an account carry in one field; of two items read on one day the later one counts.
class LatestDate {
public:
    explicit LatestDate(tables::Field field) : field_(field) {}
    void see(const tables::Row& item);
    QDate date() const { return date_; }

private:
    tables::Field field_;
    QDate reading_, date_;
};

// Takes the items of one account one by one, in any order; those of one day count in the order in which they come.
class ItemSums {
public:
    ItemSums();
    void add(const tables::Row& item);
    AccountTotals totals(bool isBill) const; // a bill, and one item alone, begin at the reading before it

private:
    AccountTotals sums_;
    QDate first_; // reading date of the first item that has one
    LatestDate cleared_, history_;
};

AccountTotals ZBIROVI_ZA_RACUN_APARATA(std::span<const tables::Row> items, bool isBill = false);

} // namespace accounts
