#include "shared/accounts/places/machine_cards.h"

#include "shared/accounts/reading/item_record.h"
#include "shared/database/fields.h"

#include <algorithm>
#include <limits>
#include <map>
#include <set>
#include <tuple>
#include <utility>

namespace accounts {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

constexpr tables::RecordNumber lastOfDay = std::numeric_limits<tables::RecordNumber>::max();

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

// How much of a reading is left in one that may have been entered for it.
int likeness(const Reading& was, const Reading& anew)
{
    // Where another one stands on its day, it gets the day before.
    const bool isOfItsDay = was.day == anew.day || was.day == anew.day.addDays(1);
    return int(isOfItsDay) + int(was.kind == anew.kind) + int(was.in != 0 && was.in == anew.in)
           + int(was.out != 0 && was.out == anew.out);
}

} // namespace

MachineCards::MachineCards(const Table& machines, const Table& history, const Table& items, const Table& historyItems)
    : machines_(machines), history_(history), items_(items), historyItems_(historyItems),
      machinesByCode_(machines.orderBy(byCode)), historyByCode_(history.orderBy(byCode)),
      itemsByReading_(items.orderBy(byCodeAndReading)), historyItemsByReading_(historyItems.orderBy(byCodeAndReading))
{
}

Row MachineCards::row(const MachineCard& card) const
{
    return (card.records == Records::Live ? machines_ : history_).row(card.record);
}

MachineCards::Stays& MachineCards::staysOf(const QString& machine) const
{
    if (last_ && lastMachine_ == machine)
        return *last_;
    const auto [place, isNew] = stays_.try_emplace(machine);
    std::vector<MachineCard>& cards = place->second.cards;
    if (isNew) {
        history_.forEach(historyByCode_.range({machine}), [&](const Row& card) {
            cards.push_back({Records::History, card.record(), companyOfItems(card.text(JMBR_)), card.date(DATOTP_)});
            return true;
        });
        std::ranges::sort(cards, {}, [](const MachineCard& card) { return std::pair(card.last, card.record); });
        std::vector<tables::RecordNumber> present = machinesByCode_.range({machine}).records();
        std::ranges::sort(present); // old data have a code twice
        for (const tables::RecordNumber record : present)
            cards.push_back({Records::Live, record, companyOfItems(machines_.row(record).text(JMBR_))});
    }
    lastMachine_ = machine;
    last_ = &place->second;
    return *last_;
}

// Whoever asks about most machines has both tables read once, in their own order: row by row a network takes minutes.
void MachineCards::readAll()
{
    struct Account {
        AccountPlace first;
        QDate removed;
        std::map<QDate, AccountPlace> ends;
        std::map<QDate, qint64> missing;
    };
    std::unordered_map<QString, Account> accounts;
    items_.forEach([&](const Row& reading) {
        Account& account = accounts[reading.text(ROBS_)];
        const AccountPlace place = placeOf(reading);
        if (account.first.second == 0 || place < account.first) {
            account.first = place;
            account.removed = removedUntil(reading);
        }
        if (const QDate marked = reading.date(DAT3_); marked.isValid()) {
            AccountPlace& end = account.ends[marked];
            end = std::max(end, place);
            --account.missing[marked];
        }
        return true;
    });
    historyItems_.forEach([&](const Row& copy) {
        const auto account = accounts.find(copy.text(ROBS_));
        if (account != accounts.end() && !(copy.date(DAT1_) <= account->second.removed))
            ++account->second.missing[copy.date(DAT3_)];
        return true;
    });
    for (auto& [machine, account] : accounts)
        if (std::ranges::none_of(account.missing, [](const auto& stay) { return stay.second > 0; }))
            ends_[machine] = std::move(account.ends);
}

// The history has a copy of each reading that was there at the transfer. One that the account lacks was deleted, and
// mostly entered anew, with another date, other counters or another operation: it is the one that is most like it.
std::map<QDate, AccountPlace> MachineCards::readEnds(const QString& machine, Stays& stays) const
{
    std::map<QDate, AccountPlace> ends;
    const auto extend = [&](QDate marked, const AccountPlace& end) {
        AccountPlace& last = ends[marked];
        last = std::max(last, end);
    };

    QDate removed;
    std::vector<Reading> unmarked;
    std::set<std::pair<Reading::Content, QDate>> kept;
    std::set<Reading::Content> known;
    items_.forEach(itemsByReading_.range({machine}), [&](const Row& row) {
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
    historyItems_.forEach(historyItemsByReading_.range({machine}), [&](const Row& copy) {
        const Reading was(copy);
        if (was.day <= was.marked) // else it was entered after the move, with a wrong date
            lastDays[was.marked] = std::max(lastDays[was.marked], was.day);
        if (!kept.contains({was.content(), was.day}) && !(was.day <= removed))
            missing.push_back(was);
        return true;
    });
    for (const Reading& was : missing) {
        constexpr int Enough = 2;
        auto anew = unmarked.end();
        int most = Enough - 1;
        for (auto reading = unmarked.begin(); reading != unmarked.end(); ++reading)
            if (const int like = likeness(was, *reading);
                like > most && std::ranges::any_of(stays.cards, [&](const MachineCard& card) {
                    return card.last == was.marked && card.company == reading->company;
                })) {
                anew = reading;
                most = like;
            }
        if (anew == unmarked.end()) {
            if ((was.in != 0 || was.out != 0)
                && !known.contains(was.content())) // one that was there twice is not missing
                extend(was.marked, {was.day, lastOfDay});
            continue;
        }
        // One that did not end the stay, and now stands behind it, was read at a later place: it had a wrong date.
        if (const QDate last = lastDays[was.marked]; was.day == last || anew->day <= last) {
            stays.entered[anew->record] = was.marked;
            extend(was.marked, {anew->day, 0}); // it is the last of its day, but was read before the move
        }
        unmarked.erase(anew);
    }
    return ends;
}

// A stay ends with its last reading.
void MachineCards::findEnds(const QString& machine, Stays& stays) const
{
    const auto known = ends_.find(machine);
    const std::map<QDate, AccountPlace> ends = known == ends_.end() ? readEnds(machine, stays) : known->second;
    AccountPlace end;
    QDate before;
    for (const MachineCard& card : stays.cards) {
        if (const auto read = ends.find(card.last); read != ends.end())
            end = std::max(end, read->second);
        // A second transfer on one day has got the next free one: it was over when the first one was.
        else if (card.last.isValid() && !(before.isValid() && before.addDays(1) == card.last))
            end = std::max(end, {card.last, lastOfDay});
        before = card.last;
        stays.ends.push_back(end);
    }
}

const MachineCard* MachineCards::of(const Row& reading) const
{
    Stays& stays = staysOf(reading.text(ROBS_));
    const std::vector<MachineCard>& cards = stays.cards;
    const QString company = reading.text(VEZA_).trimmed();
    const auto isOfCompany = [&](const MachineCard& card) { return company.isEmpty() || card.company == company; };

    QDate marked = reading.date(DAT3_);
    const bool hasMoved = cards.size() > 1 && cards.front().records == Records::History;
    if (!marked.isValid() && hasMoved) {
        if (stays.ends.empty())
            findEnds(reading.text(ROBS_), stays);
        if (const auto was = stays.entered.find(reading.record()); was != stays.entered.end())
            marked = was->second;
    }
    const MachineCard* found = nullptr;
    if (marked.isValid()) {
        // In old data the history does not follow a company that got another number.
        for (const MachineCard& card : cards)
            if (card.last == marked && (!found || (isOfCompany(card) && !isOfCompany(*found))))
                found = &card;
        if (found)
            return found;
    }
    for (size_t place = 0; place < cards.size(); ++place) {
        const bool isPresent = cards[place].records == Records::Live;
        // Old data lack the card of a marked reading; one without a date is nowhere but in the register.
        const bool wasThere = !found || !reading.date(DAT1_).isValid() || stays.ends[place - 1] < placeOf(reading);
        if (isOfCompany(cards[place]) && (isPresent || !marked.isValid()) && wasThere)
            found = &cards[place];
        if (isPresent && found == &cards[place])
            break;
    }
    return found;
}

const MachineCard* MachineCards::ofShown(const Row& item) const
{
    const Row stored = item.isBlank(DAT3_) ? items_.row(tables::RecordNumber(item.whole(MERVO_))) : Row();
    return of(stored.exists() && stored.text(ROBS_) == item.text(ROBS_) ? stored : item);
}

const MachineCard* MachineCards::on(const QString& machine, QDate day) const
{
    const std::vector<MachineCard>& cards = staysOf(machine).cards;
    const auto card = std::ranges::find_if(cards, [&](const MachineCard& each) {
        return each.records == Records::Live || (day.isValid() && each.last >= day);
    });
    return card == cards.end() ? nullptr : &*card;
}

} // namespace accounts
