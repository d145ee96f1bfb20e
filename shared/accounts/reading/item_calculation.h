// What one counter reading means: differences, profits, payout percentages and commissions, worked out from the reading
// before it.
#pragma once

#include "platform/tables/row.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/counters.h"

#include <QDate>
#include <QString>

#include <array>

namespace accounts {

// What the calculation looks at, of an item and of the one that it is counted from: little enough for half a million.
// Everything has two decimals but the mechanical counters, which count whole steps.
struct CountedValues {
    struct States {
        qint64 in = 0, out = 0;
        bool operator==(const States&) const = default;
    };
    QDate reading, previousReading;                   // DAT1_, DAT0_
    std::array<States, counterPairs.size()> counters; // by Pair
    qint64 game = 0, mystery = 0, game1 = 0, mystery1 = 0;
    qint64 commission1 = 0, commission2 = 0; // percentages
    QString kind;                            // OPIS_
    bool isUnknown = false;                  // one of these fields is damaged, and reads as 0 here
    bool isWorkedOut = false;                // from the item that was counted from it; see startOf()

    static CountedValues of(const tables::Row& item); // a row that does not exist gives the empty item

    bool hasCounters() const; // one that is not 0
};

// All that the entry form tells of an item.
struct ItemValues : CountedValues {
    QDate history, cleared;             // DAT3_, DAT2_
    qint64 mysteries = 0, jackpots = 0; // MIS_, MIS1_
    qint64 billingMonth = 0;
    QString time, reader, company;                                   // SAT1_, LICE_, VEZA_
    qint64 profit = 0, commissionAmount1 = 0, commissionAmount2 = 0; // ZARA1_, PROV0_, PROV1_

    static ItemValues of(const tables::Row& item);
};

// A reading as New writes it. Where somebody has picked the operation, he means its zeros.
bool isBegun(const CountedValues& reading);

// How many counters of IN and OUT fell between two readings without a reason. They count 0 there, and the next reading
// charges their way up again.
int fallsBetween(const CountedValues& before, const CountedValues& after);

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
    bool isKnown = true; // else the item keeps its figures
};

// An item without a reading before it counts from zero. Nobody knows what one is worth that has no date or a damaged
// number, or was counted from such a number. A reading without a date stands before all others; one with lower counters
// was not counted from it, and nobody knows from which.
ItemResults calculateItem(const CountedValues& previous, const CountedValues& current);

// The second commission is taken from what the first one leaves of the profit.
inline qint64 secondCommissionBase(qint64 profit, qint64 firstCommission)
{
    return text::subtract(profit, firstCommission);
}

// Puts the results into the item's row; nothing is written to a table here.
void setResults(tables::Row& item, const ItemResults& results);

// Calculates the item from the one before it, in its row.
void OBRACUNAJ_JEDNU_STAVKU(const CountedValues& previous, tables::Row& item);

} // namespace accounts
