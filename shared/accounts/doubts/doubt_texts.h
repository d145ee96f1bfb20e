// What the account's window says of a doubtful reading: what it is, and after each ";" one way that helps. Who follows
// the right one to the letter has the right money.
#pragma once

#include "shared/accounts/reading/item_calculation.h"

#include <QString>

#include <vector>

namespace accounts::doubts {

struct Text {
    QString english, serbian;
    Text operator+(const Text& more) const { return {english + more.english, serbian + more.serbian}; }
};

// A clear memory or ZERO that may have a wrong date, and the day at whose end the counters began anew.
struct Misdated {
    ItemValues reset;
    QDate day;
    bool isLikely; // else it mostly belongs where it stands, and another one is missing
};

// A reading, what it is counted from, and what else has to do with what helps.
struct Subject {
    ItemValues reading, before;
    bool isFollowedThatDay = false; // by another reading
    bool isClearedThatDay = false;  // behind it
    bool isBeforeUnread = false;    // a clear memory or ZERO where a reading should stand
    QDate lastRead = {};            // before the machine left, when that reading is no longer there
    std::vector<Misdated> misdated = {};
};

bool beginsAnew(const ItemValues& reading); // a clear memory or ZERO, or zeros that somebody meant so
bool isSameContract(const ItemValues& one, const ItemValues& other);
bool isOtherCompany(const Subject& of); // than the one where the machine was before

Text dateMissing(const Subject& of);
Text dateAfterToday(const Subject& of, QDate today);
Text damaged(const Subject& of, const QString& in, const QString& out);
Text countersMissing(const Subject& of);
Text firstCountsFromZero(const Subject& of, qint64 profit);
Text countedFromOther(const Subject& of, qint64 now, const ItemValues& gone); // a CMC, a ZERO or a reading
Text oldProfit(const Subject& of, qint64 now);
Text lower(const Subject& of);
Text notCleared(const Subject& of);
Text clearsNothing(const Subject& of, bool isReadThen);
Text clearedUnread(const Subject& of);
Text beforeTheFirst(const Subject& of);
Text startMistyped(const Subject& of);
Text leftOtherwise(const Subject& of); // a ZERO behind a move
Text outOfProportion(const Subject& of);
Text unbilled(const Subject& of);
Text billedHere(const Subject& of);                     // what the former place owes
Text otherCompany(const Subject& of, bool isTakenAway); // by that company's clear memory or ZERO before it
Text aYearEarly(const Subject& of);
Text month(const Subject& of);
Text tooSoon(const Subject& of);
Text percentages(const Subject& of, const ItemValues& usual, const QString& former); // the company that may pay it

} // namespace accounts::doubts
