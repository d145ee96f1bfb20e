// When a machine's stays at its former places ended: each with its last reading.
#pragma once

#include "platform/tables/table.h"
#include "shared/accounts/account/account_rules.h"

#include <QDate>
#include <QString>

#include <functional>
#include <limits>
#include <map>
#include <unordered_map>

namespace accounts {

inline constexpr tables::RecordNumber lastOfDay = std::numeric_limits<tables::RecordNumber>::max(); // in AccountPlace

struct StayEnds {
    std::map<QDate, AccountPlace> last = {}; // reading, by the day with which the transfer has marked those of a stay
    std::unordered_map<tables::RecordNumber, QDate> entered = {}; // anew: the mark that each of them had
};

// The history has a copy of each reading that was there at the transfer. One that the account lacks was deleted, and
// mostly entered anew, with another date, other counters or another operation: it is the one that is most like it.
// `account` and `copies` are the machine's rows in both tables, by date.
StayEnds stayEnds(const tables::Table& items, const tables::Order& account, const tables::Table& historyItems,
                  const tables::Order& copies,
                  const std::function<bool(QDate marked, const QString& company)>& wasAtCompany);

// The same of all machines but those whose account lacks a reading. Both tables are read once, in their own order: row
// by row a network takes minutes.
std::unordered_map<QString, StayEnds> allStayEnds(const tables::Table& items, const tables::Table& historyItems);

} // namespace accounts
