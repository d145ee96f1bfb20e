#include "shared/accounts/received_readings.h"

#include "shared/accounts/account_rules.h"
#include "shared/accounts/operation_types.h"

#include <algorithm>
#include <deque>
#include <optional>

namespace accounts {

using namespace database;
using tables::Row;

namespace {

struct Reading {
    Row row;
    bool isNew;
    ItemValues values = ItemValues::countedOf(row);
    const Reading* from = nullptr; // what it was counted from, when it is stored
    bool isUnfilled = false;
    bool isChanged = false; // from what the table holds

    const ItemValues::States& counters() const { return values.counters[ElectronicInOut]; }
};

bool isSameReading(const Reading& one, const Reading& other)
{
    const auto said = [](const Reading& reading) {
        const ItemValues& item = reading.values;
        return std::tuple(item.reading, item.kind.trimmed(), item.counters, item.game, item.mystery, item.game1,
                          item.mystery1);
    };
    return said(one) == said(other) && one.row.text(SAT1_) == other.row.text(SAT1_);
}

bool hasFigures(const Row& row, const ItemResults& results)
{
    bool isSame = true;
    for (size_t pair = 0; isSame && pair < counterPairs.size(); ++pair) {
        const CounterPair& fields = counterPairs[pair];
        isSame = results.pairs[pair].in == row.scaled(fields.inPeriod, fields.decimals)
                 && results.pairs[pair].out == row.scaled(fields.outPeriod, fields.decimals);
    }
    return isSame;
}

bool isCountedFrom(const ItemResults& results, const Row& row)
{
    return results.previousReading == row.date(DAT0_) && hasFigures(row, results);
}

// How many of them are as high again as before the last clear memory.
int wentOn(const Reading& beforeClear, const Reading& reading)
{
    const auto &was = beforeClear.counters(), &is = reading.counters();
    return (was.in > 0 && is.in >= was.in) + (was.out > 0 && is.out >= was.out);
}

bool isForSameCompany(const Reading& one, const Reading& other)
{
    return one.row.stored(VEZA_).trimmed() == other.row.stored(VEZA_).trimmed();
}

// Whether the money goes into the same sum of the same month, whichever of them stands first. Where one is ZERO, the
// companies tell the order.
bool isSameWorth(const Reading* one, const Reading* other)
{
    const ReadingKind kind = kindOf(one->values.kind), otherKind = kindOf(other->values.kind);
    const auto isSummedApart = [](ReadingKind of) { return of == ReadingKind::Start || of == ReadingKind::Test; };
    return one->counters() == other->counters()
           && (kind == ReadingKind::Zero || otherKind == ReadingKind::Zero
               || (isSummedApart(kind) == isSummedApart(otherKind)
                   && one->row.whole(MESEC_) == other->row.whole(MESEC_)));
}

using Order = std::vector<const Reading*>;

// Puts the readings of one day that two people took into one order. Each side keeps its own.
class Merging {
public:
    // `before` and `after` stand around the day. Of the orders in which the fewest counters fall, the one in which the
    // sent readings come first wins, or last. Hints: what clear memories and the machine's moves say of the order.
    Merging(const Order& before, const Order& stored, const Order& sent, const Order& after, bool looksAtHints,
            bool isSentFirst)
        : stored_(stored), sent_(sent), looksAtHints_(looksAtHints), isSentFirst_(isSentFirst),
          ends_((stored.size() + 1) * (sent.size() + 1))
    {
        End& start = at(0, 0)[Stored];
        start.cost = 0;
        for (const Reading* reading : before)
            start = next(start, reading);
        start.cost = 0;
        std::vector<Stay> stays(sent.size());
        const auto pass = [&](const Reading* reading) {
            for (size_t j = 0; j < sent.size(); ++j) {
                if (isForSameCompany(*reading, *sent[j]))
                    stays[j] = Stay::There;
                else if (stays[j] == Stay::There)
                    stays[j] = Stay::Left;
            }
        };
        std::ranges::for_each(before, pass);
        for (size_t i = 0; i <= stored.size(); ++i) {
            if (i > 0)
                pass(stored[i - 1]);
            for (size_t j = 0; j <= sent.size(); ++j) {
                if (i > 0)
                    at(i, j)[Stored] = best(at(i - 1, j), stored[i - 1]);
                if (j > 0) {
                    at(i, j)[Sent] = best(at(i, j - 1), sent[j - 1]);
                    at(i, j)[Sent].cost += looksAtHints && stays[j - 1] == Stay::Left ? readAfterLeaving : 0;
                }
            }
        }
        for (End& end : at(stored.size(), sent.size())) {
            const bool isBehindSent = end.isBehindSent;
            for (const Reading* reading : after)
                end = next(end, reading);
            end.isBehindSent = isBehindSent;
        }
    }

    Order order() const
    {
        Order order;
        size_t i = stored_.size(), j = sent_.size();
        for (bool isSent = choose(at(i, j)); i + j > 0;) {
            const bool isBehindSent = at(i, j)[isSent].isBehindSent;
            order.push_back(isSent ? sent_[--j] : stored_[--i]);
            isSent = isBehindSent;
        }
        std::ranges::reverse(order);
        return order;
    }

private:
    enum { Stored, Sent };                     // which side the last reading is from
    enum class Stay { NotYet, There, Left };   // of the machine, at the company that a reading is for
    static constexpr int readAfterLeaving = 3; // more than IN and OUT can fall
    struct End {
        int cost = 1'000'000'000; // no order ends like this
        const Reading *last = nullptr, *beforeClear = nullptr;
        bool isBehindSent = false; // the last one
    };
    using Ends = std::array<End, 2>;

    Ends& at(size_t stored, size_t sent) { return ends_[stored * (sent_.size() + 1) + sent]; }
    const Ends& at(size_t stored, size_t sent) const { return ends_[stored * (sent_.size() + 1) + sent]; }

    bool choose(const Ends& ends) const
    {
        return isSentFirst_ ? ends[Sent].cost < ends[Stored].cost : ends[Sent].cost <= ends[Stored].cost;
    }
    End best(const Ends& ends, const Reading* reading) const
    {
        Ends longer{next(ends[Stored], reading), next(ends[Sent], reading)};
        longer[Sent].isBehindSent = true;
        return longer[choose(longer)];
    }
    End next(const End& end, const Reading* reading) const
    {
        End next{.cost = end.cost, .last = reading, .beforeClear = end.beforeClear};
        const ReadingKind kind = kindOf(reading->values.kind);
        if (mayFall(kind))
            next.beforeClear = kind == ReadingKind::ClearMemory ? end.last : nullptr;
        else if (end.last)
            next.cost += fallsBetween(end.last->values, reading->values)
                         + (looksAtHints_ && end.beforeClear ? wentOn(*end.beforeClear, *reading) : 0);
        return next;
    }

    const Order &stored_, &sent_;
    bool looksAtHints_, isSentFirst_;
    std::vector<Ends> ends_; // by how many of each side stand already
};

// All readings of a machine in their order, with the new ones put among those that are stored.
class Account {
public:
    explicit Account(std::vector<Row> stored)
    {
        CountedFrom from;
        const Reading* before = nullptr;
        for (Row& row : stored) {
            Reading& reading = all_.emplace_back(std::move(row), false);
            reading.from = before;
            reading.isUnfilled = !from.pass(reading.values);
            if (!reading.isUnfilled)
                before = &reading;
            order_.push_back(&reading);
        }
    }

    size_t size() const { return order_.size(); }

    QString companyAt(size_t place) const { return order_[place]->row.text(VEZA_).trimmed(); }
    // Where the machine stood when that day began, as far as readings tell.
    QString companyBefore(QDate day) const
    {
        const size_t place = placesOf(day).first;
        return place == 0 ? QString() : companyAt(place - 1);
    }

    // Without the reading from which the worker counted his first one, the account does not know his readings: counted
    // anew, they could bring the whole life of the machine. A clear memory fits behind each reading of a day: the later
    // ones may be news to him.
    std::optional<size_t> placeOfFrom(const Reading& first) const
    {
        return placeOf(first.row.date(DAT0_), [&](const Reading& each) {
            return each.values.reading <= first.values.reading
                   && isCountedFrom(calculateItem(each.values, first.values), first.row);
        });
    }
    std::optional<size_t> placeOfSame(const Reading& reading) const
    {
        return placeOf(reading.values.reading,
                       [&](const Reading& each) { return !each.isNew && isSameReading(each, reading); });
    }

    // Puts readings of one day into it, not before `earliest`, where the fewest counters fall, and of such places into
    // the first. Returns the place of the last one. `isDoubtful`: in another order no more of them fall, and it would
    // give other figures.
    size_t add(std::vector<Reading>& sent, size_t earliest, bool& isDoubtful)
    {
        const auto [begin, end] = placesOf(sent.front().values.reading);
        const size_t first = std::min(std::max(begin, earliest), end);
        Order added;
        for (Reading& reading : sent)
            added.push_back(&all_.emplace_back(std::move(reading)));

        constexpr size_t around = 2; // readings of other days
        Order before, stored, after;
        for (size_t place = first; place-- > 0 && before.size() < around;)
            if (!order_[place]->isUnfilled)
                before.insert(before.begin(), order_[place]);
        for (size_t place = first; place < order_.size() && after.size() < around; ++place)
            if (!order_[place]->isUnfilled)
                (place < end ? stored : after).push_back(order_[place]);

        constexpr size_t mostPairs = 1'000'000; // nobody reads a machine a thousand times a day
        Order best = stored;
        if (stored.size() * added.size() > mostPairs) {
            best.insert(best.end(), added.begin(), added.end());
            isDoubtful = true;
        } else {
            best = Merging(before, stored, added, after, true, true).order();
            for (const auto& [looksAtHints, isSentFirst] : {std::pair(true, false), {false, true}, {false, false}}) {
                const Order other = Merging(before, stored, added, after, looksAtHints, isSentFirst).order();
                isDoubtful = isDoubtful || !std::ranges::equal(best, other, isSameWorth);
            }
        }

        size_t place = first, last = first;
        for (const Reading* reading : best) {
            if (std::ranges::find(added, reading) != added.end()) {
                last = place;
                order_.insert(order_.begin() + qsizetype(place++), const_cast<Reading*>(reading));
            } else {
                while (order_[place++] != reading) {
                }
            }
        }
        return last;
    }

    // Calculates anew each reading before which another one stands than the one that it was counted from, and looks at
    // the money around the new ones.
    void count(Received& received)
    {
        const Reading* before = nullptr;
        bool hasPassed = false; // an unfilled one since `before`
        CountedFrom from;
        for (Reading* reading : order_) {
            reading->isUnfilled = !from.pass(reading->values);
            if (reading->isUnfilled) {
                hasPassed = true;
                received.isUnfilled = received.isUnfilled || reading->isNew;
            }
            if (before && before != reading->from) {
                received.isLower =
                    received.isLower || (!reading->isUnfilled && isLower(before->values, reading->values));
                received.isUnfilled = received.isUnfilled || (hasPassed && reading->isNew);
                const ItemResults results = calculateItem(before->values, reading->values);
                if (received.isKnown && !isCountedFrom(results, reading->row)) { // else it keeps every cent
                    received.isRecounted = received.isRecounted || !hasFigures(reading->row, results);
                    setResults(reading->row, results);
                    reading->isChanged = true;
                }
            }
            if (!reading->isUnfilled) {
                before = reading;
                hasPassed = false;
            }
        }
    }

    // The rows of one day keep their records, in the order of the account.
    void write(Received& received) const
    {
        for (auto first = order_.begin(); first != order_.end();) {
            const auto end = std::find_if(first, order_.end(), [day = (*first)->values.reading](const Reading* each) {
                return each->values.reading != day;
            });
            auto reading = first;
            for (auto place = first; place != end; ++place) {
                if ((*place)->isNew)
                    continue;
                if (*reading != *place) {
                    Row row = (*place)->row;
                    row.copyFrom((*reading)->row);
                    received.changed.push_back(std::move(row));
                } else if ((*reading)->isChanged) {
                    received.changed.push_back((*reading)->row);
                }
                ++reading;
            }
            for (; reading != end; ++reading)
                received.added.push_back((*reading)->row);
            first = end;
        }
    }

private:
    // The first one of that day, and the one behind the last.
    std::pair<size_t, size_t> placesOf(QDate day) const
    {
        const auto found =
            std::ranges::equal_range(order_, day, {}, [](const Reading* each) { return each->values.reading; });
        return {size_t(found.begin() - order_.begin()), size_t(found.end() - order_.begin())};
    }
    template <class IsIt>
    std::optional<size_t> placeOf(QDate day, const IsIt& isIt) const
    {
        for (auto [place, end] = placesOf(day); place < end; ++place)
            if (isIt(*order_[place]))
                return place;
        return std::nullopt;
    }

    std::deque<Reading> all_;
    std::vector<Reading*> order_;
};

} // namespace

Received receiveReadings(const tables::Table& items, const QString& machine, std::vector<Row> sent,
                         MachineCompanies& companies)
{
    Received received;
    Account account(readingsOf(items, machine));
    std::ranges::stable_sort(sent, {}, [](const Row& row) { return row.date(DAT1_); });
    std::optional<size_t> before; // the place of the reading that the next one was counted from
    std::vector<Reading> day;     // new ones
    const auto addDay = [&] {
        if (!day.empty())
            before = account.add(day, before ? *before + 1 : account.size(), received.isDoubtful);
        day.clear();
    };
    QString company; // of the reading before
    bool isFirst = true;
    const std::optional<QString> stands = companies.companyOf(machine);
    received.isInRegister = stands.has_value();
    for (Row& row : sent) {
        Reading reading{std::move(row), true};
        const std::optional<size_t> same = account.placeOfSame(reading);
        if (same || (!day.empty() && day.front().values.reading != reading.values.reading))
            addDay();
        if (same) {
            received.wasThere = true;
            before = account.placeOfSame(reading); // the day's others may have moved it
            company = account.companyAt(*before);
            continue;
        }
        if (std::exchange(isFirst, false)) {
            if (!before)
                before = account.placeOfFrom(reading);
            received.isKnown = before.has_value();
            if (before)
                company = account.companyAt(*before);
        }
        QString number = reading.row.text(VEZA_).trimmed();
        if (received.isKnown) {
            const bool hadMoved = stands && account.companyBefore(reading.values.reading) == *stands;
            number = companies.numberNow(number, machine, company, hadMoved);
            reading.row.set(VEZA_, number);
        }
        received.isElsewhere = received.isElsewhere || (stands && number != *stands);
        company = number;
        day.push_back(std::move(reading));
    }
    addDay();
    account.count(received);
    account.write(received);
    return received;
}

} // namespace accounts
