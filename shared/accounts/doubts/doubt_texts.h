// What the account's window says of a doubtful reading: what it is, and after each ";" one way that helps. Who follows
// the right one to the letter has the right money.
#pragma once

#include "shared/accounts/reading/item_calculation.h"

#include <QString>

namespace accounts::doubts {

struct Text {
    QString english, serbian;
    Text operator+(const Text& more) const { return {english + more.english, serbian + more.serbian}; }
};

// A reading, what it is counted from, and what else has to do with what helps.
struct Subject {
    ItemValues reading, before;
    bool isFollowedThatDay = false;    // by another reading
    QString next = {};                 // its operation, where that is a clear memory or ZERO
    const Subject* tooEarly = nullptr; // this one, or the one before it, that is counted from such a one of a later day
};

Text dateMissing(const Subject& of);
Text dateAfterToday(const Subject& of, QDate today);
Text damaged(const Subject& of, const QString& in, const QString& out);
Text countersMissing(const Subject& of);
Text firstCountsFromZero(const Subject& of, qint64 profit);
Text oldProfit(const Subject& of, qint64 now);
Text lower(const Subject& of);
Text notCleared(const Subject& of);
Text clearsNothing(const Subject& of);
Text outOfProportion(const Subject& of);
Text unbilled(const Subject& of);
Text otherCompany(const Subject& of);
Text month(const Subject& of);
Text tooSoon(const Subject& of);
Text percentages(const Subject& of, const ItemValues& usual);

} // namespace accounts::doubts
