#include "shared/accounts/places/stay_ends.h"

#include "shared/database/fields.h"

#include <algorithm>
#include <set>
#include <tuple>
#include <utility>
#include <vector>

namespace accounts {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

// Until when early years were removed from an account that begins with this reading.
QDate removedUntil(const Row& first)
{
    return removedBefore(first).reading;
}

struct Reading {
    tables::RecordNumber record;
    QDate marked, day;
    QString company;
    ReadingKind kind;
    qint64 in, out;

    explicit Reading(const Row& row)
        : record(row.record()), marked(row.date(DAT3_)), day(row.date(DAT1_)), company(row.text(VEZA_).trimmed()),
          kind(kindOf(row.text(OPIS_))), in(row.hundredths(ULAZ1_)), out(row.hundredths(IZLA1_))
    {
    }
    using Content = std::tuple<QDate, ReadingKind, qint64, qint64>;
    Content content() const { return {marked, kind, in, out}; } // whatever its date
};

// How much of a reading is left in one that may have been entered for it; 0 = too little. The day tells as much as both
// counters: the next place begins with those that the last one ended with.
int likeness(const Reading& was, const Reading& anew)
{
    // Where another one stands on its day, it gets the day before.
    const bool isOfItsDay = was.day == anew.day || was.day == anew.day.addDays(1);
    const int same = int(isOfItsDay) + int(was.kind == anew.kind) + int(was.in != 0 && was.in == anew.in)
                     + int(was.out != 0 && was.out == anew.out);
    return same < 2 ? 0 : same + int(isOfItsDay);
}

} // namespace

StayEnds stayEnds(const Table& items, const tables::Order& account, const Table& historyItems,
                  const tables::Order& copies,
                  const std::function<bool(QDate marked, const QString& company)>& wasAtCompany)
{
    StayEnds ends;
    const auto extend = [&](QDate marked, const AccountPlace& end) {
        AccountPlace& last = ends.last[marked];
        last = std::max(last, end);
    };

    QDate removed;
    std::vector<Reading> unmarked;
    std::multiset<std::pair<Reading::Content, QDate>> kept; // some were entered twice
    std::set<Reading::Content> known;
    items.forEach(account, [&](const Row& row) {
        if (unmarked.empty() && kept.empty())
            removed = removedUntil(row);
        const Reading reading(row);
        if (!reading.marked.isValid()) {
            unmarked.push_back(reading);
        } else {
            extend(reading.marked, placeOf(row));
            kept.insert({reading.content(), reading.day});
            known.insert(reading.content());
        }
        return true;
    });
    // Start counters bring no money, and the next place often begins with those that the last one ended with.
    std::erase_if(unmarked, [](const Reading& reading) { return reading.kind == ReadingKind::Zero; });

    std::vector<Reading> missing;
    std::map<QDate, QDate> lastDays; // by the mark
    historyItems.forEach(copies, [&](const Row& copy) {
        const Reading was(copy);
        if (was.day > was.marked) // it was read after that stay: its date or its company was wrong
            return true;
        if (isBegun(CountedValues::of(copy))) // left empty, it was no reading: what stands on its day is another one
            return true;
        lastDays[was.marked] = std::max(lastDays[was.marked], was.day);
        if (const auto one = kept.find({was.content(), was.day}); one != kept.end())
            kept.erase(one);
        else if (!(was.day <= removed))
            missing.push_back(was);
        return true;
    });
    for (const Reading& was : missing) {
        auto anew = unmarked.end();
        int most = 0; // of two that are as like, it is the first
        for (auto reading = unmarked.begin(); reading != unmarked.end(); ++reading)
            if (const int like = likeness(was, *reading); like > most && wasAtCompany(was.marked, reading->company)) {
                anew = reading;
                most = like;
            }
        if (anew == unmarked.end()) {
            // As long as it is missing. One that was there twice is not.
            if ((was.in != 0 || was.out != 0) && !known.contains(was.content()))
                extend(was.marked, {was.day, lastOfDay});
            continue;
        }
        // One that did not end the stay, and now stands behind it, was read at a later place: it had a wrong date.
        if (const QDate last = lastDays[was.marked]; was.day == last || anew->day <= last) {
            ends.entered[anew->record] = was.marked;
            extend(was.marked, {anew->day, 0}); // it is the last of its day, but was read before the move
        }
        unmarked.erase(anew);
    }
    return ends;
}

std::unordered_map<QString, StayEnds> allStayEnds(const Table& items, const Table& historyItems)
{
    struct Account {
        AccountPlace first;
        QDate removed;
        StayEnds ends;
        std::map<QDate, qint64> missing;
    };
    std::unordered_map<QString, Account> accounts;
    items.forEach([&](const Row& reading) {
        Account& account = accounts[reading.text(ROBS_)];
        const AccountPlace place = placeOf(reading);
        if (account.first.second == 0 || place < account.first) {
            account.first = place;
            account.removed = removedUntil(reading);
        }
        if (const QDate marked = reading.date(DAT3_); marked.isValid()) {
            AccountPlace& end = account.ends.last[marked];
            end = std::max(end, place);
            --account.missing[marked];
        }
        return true;
    });
    historyItems.forEach([&](const Row& copy) {
        const auto account = accounts.find(copy.text(ROBS_));
        if (account != accounts.end() && !(copy.date(DAT1_) <= account->second.removed))
            ++account->second.missing[copy.date(DAT3_)];
        return true;
    });
    std::unordered_map<QString, StayEnds> ends;
    for (auto& [machine, account] : accounts)
        if (std::ranges::none_of(account.missing, [](const auto& stay) { return stay.second > 0; }))
            ends[machine] = std::move(account.ends);
    return ends;
}

} // namespace accounts
