// What one counter reading means: differences, profits, payout percentages and commissions, worked out from the reading
// before it.
#pragma once

#include "platform/tables/row.h"
#include "platform/text/numbers.h"
#include "shared/accounts/counters.h"

#include <QDate>
#include <QString>

#include <array>

namespace accounts {

// The values of an item that the next one is counted from, and that the entry form shows beside it.
// Everything has two decimals but the mechanical counters, which count whole steps.
struct ItemValues {
    struct States {
        qint64 in = 0, out = 0;
        bool operator==(const States&) const = default;
    };
    QDate reading, previousReading, history, cleared; // DAT1_, DAT0_, DAT3_, DAT2_
    std::array<States, counterPairs.size()> counters; // by Pair
    qint64 game = 0, mystery = 0, game1 = 0, mystery1 = 0;
    qint64 commission1 = 0, commission2 = 0; // percentages
    qint64 mysteries = 0, jackpots = 0;      // MIS_, MIS1_
    qint64 billingMonth = 0;
    QString time, reader, kind, company;                             // SAT1_, LICE_, OPIS_, VEZA_
    qint64 profit = 0, commissionAmount1 = 0, commissionAmount2 = 0; // ZARA1_, PROV0_, PROV1_

    static ItemValues of(const tables::Row& item); // a row that does not exist gives the empty item
    static ItemValues
    countedOf(const tables::Row& item); // only what the calculation looks at, for half a million items

    bool hasCounters() const; // one that is not 0
};

struct ItemResults {
    struct Period {
        qint64 in = 0, out = 0; // in the decimals of the pair
        qint64 profit = 0;      // hundredths
        qint64 payout = 0;      // percentage
    };
    std::array<Period, counterPairs.size()> pairs;
    qint64 commissionAmount1 = 0, commissionAmount2 = 0;
    QDate previousReading;
    qint64 days = 0;
    qint64 game = 0, mystery = 0, game1 = 0, mystery1 = 0;
};

// An item without a reading before it counts from zero.
ItemResults calculateItem(const ItemValues& previous, const ItemValues& current);

// The second commission is taken from what the first one leaves of the profit.
inline qint64 secondCommissionBase(qint64 profit, qint64 firstCommission)
{
    return text::subtract(profit, firstCommission);
}

// Puts the results into the item's row; nothing is written to a table here.
void setResults(tables::Row& item, const ItemResults& results);

// Calculates the item from the one before it, in its row.
void OBRACUNAJ_JEDNU_STAVKU(const ItemValues& previous, tables::Row& item);

} // namespace accounts
