// What is doubtful about an account, from its readings alone: whoever opens it reads the same, until they are right.
// The account's window, CALCULATION, the recalculation of all accounts and the import of packages show these doubts.
#pragma once

#include "platform/tables/row.h"

#include <QDate>
#include <QString>

#include <span>
#include <vector>

namespace accounts {

struct Doubt {
    // In the order in which they are best put right: the first ones may be the reason for the others. What may be meant
    // so comes behind an old profit: its line stays, and would hide that. docs/accounts.md tells of each.
    enum Kind {
        Date,        // missing, or after today
        Damaged,     // a number that is none
        Life,        // CALCULATION would count the machine's whole life
        Profit,      // another one than the calculation gives: who corrects anything else first may lose the trace
        Lower,       // IN or OUT than before, or left out; a clear memory above 0, or that clears nothing
        Company,     // counted from a reading at another one
        Start,       // the machine's whole life counts as profit
        Jump,        // the counters went on otherwise than this machine's do
        NoCounters,  // begun, and nobody has entered them
        Unbilled,    // ZERO, TEST or INIT, though the counters went on as ever
        Month,       // missing, or not gone on like the date
        Percentages, // missing, exchanged, or others for this reading alone
    };
    Kind kind;
    size_t place;  // of its reading in the account
    bool isRecent; // what nobody corrects any more need not be shown for ever
    // What it is, and what helps: who follows that to the letter has the right money. Lines end with ";".
    QString english, serbian;
};

// `readings` are all of a machine in their order, or its latest ones. The doubts come by kind, then by reading.
std::vector<Doubt> doubtsOf(std::span<const tables::Row> readings, QDate today);

} // namespace accounts
