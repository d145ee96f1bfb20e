// What looks odd about an account, from its readings alone. The account's window, CALCULATION, the recalculation of all
// accounts, the transfer to the history and the summary of packages name the same.
#pragma once

#include "platform/tables/row.h"

#include <QDate>
#include <QString>

#include <span>
#include <vector>

namespace accounts {

struct Doubt {
    // The first ones may be the reason for the others. What New leaves empty comes last.
    enum Kind { Date, Start, Profit, Lower, Jump, Unbilled, Month, Percentages, NoCounters, NoMonth, NoPercentages };
    Kind kind;
    size_t place;  // of its reading in the account
    bool isRecent; // else nobody works on it any more, and only an old profit or a missing date is named
    QDate day;
    QString english, serbian; // one sentence

    bool isUnfinished() const { return kind >= NoCounters; }
    QString line() const; // the day, and the sentence in both languages
};

// `readings` are all of a machine in their order, or its latest ones. Each has one doubt at most.
std::vector<Doubt> doubtsOf(std::span<const tables::Row> readings, QDate today);

} // namespace accounts
