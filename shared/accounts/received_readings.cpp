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

// How many counters of IN and OUT fell between two readings without a reason.
int fallsBetween(const Reading& before, const Reading& after)
{
    if (mayFall(kindOf(after.values.kind)))
        return 0;
    const auto &was = before.counters(), &is = after.counters();
    return (is.in < was.in) + (is.out < was.out);
}

// What speaks against readings following each other like this.
struct Strange {
    int falls = 0;
    int clears = 0; // counters that went on behind a clear memory as if nobody had cleared them

    static Strange in(std::initializer_list<const Reading*> readings)
    {
        Strange strange;
        const Reading *before = nullptr, *cleared = nullptr; // the last one, and what stood before it when it cleared
        for (const Reading* reading : readings) {
            if (!reading)
                continue;
            if (before)
                strange.falls += fallsBetween(*before, *reading);
            if (cleared) {
                const auto &was = cleared->counters(), &is = reading->counters();
                strange.clears += (was.in > 0 && is.in >= was.in) + (was.out > 0 && is.out >= was.out);
            }
            cleared = kindOf(reading->values.kind) == ReadingKind::ClearMemory ? before : nullptr;
            before = reading;
        }
        return strange;
    }
};

// All readings of a machine in their order, with the new ones put among those that are stored.
class Account {
public:
    explicit Account(std::vector<Row> stored)
    {
        CountedFrom from;
        for (Row& row : stored) {
            Reading& reading = all_.emplace_back(std::move(row), false);
            reading.isUnfilled = !from.pass(reading.values);
            order_.push_back(&reading);
        }
    }

    size_t size() const { return order_.size(); }

    QString companyAt(size_t place) const { return order_[place]->row.text(VEZA_); }

    // Without the reading from which the worker counted his first one, the account does not know his readings: counted
    // anew, they could bring the whole life of the machine. A clear memory fits behind each reading of a day: the later
    // ones may be news to him.
    std::optional<size_t> placeOfFrom(const Reading& first) const
    {
        return placeOf([&](const Reading& each) {
            return each.values.reading == first.row.date(DAT0_) && each.values.reading <= first.values.reading
                   && isCountedFrom(calculateItem(each.values, first.values), first.row);
        });
    }
    std::optional<size_t> placeOfSame(const Reading& reading) const
    {
        return placeOf([&](const Reading& each) { return !each.isNew && isSameReading(each, reading); });
    }

    // Puts it into its day, not before `earliest`, where the fewest counters fall, and of such places into the first.
    // Returns its place. `isDoubtful`: in another one no more of them fall, and it would give other figures.
    size_t add(Reading&& reading, size_t earliest, bool& isDoubtful)
    {
        const auto isBefore = [](const Reading* each, QDate day) { return each->values.reading < day; };
        const auto isAfter = [](QDate day, const Reading* each) { return day < each->values.reading; };
        const QDate day = reading.values.reading;
        const size_t end = size_t(std::upper_bound(order_.begin(), order_.end(), day, isAfter) - order_.begin());
        const size_t begin = size_t(std::lower_bound(order_.begin(), order_.end(), day, isBefore) - order_.begin());
        const size_t first = std::min(std::max(begin, earliest), end);
        std::vector<Strange> places;
        for (size_t place = first; place <= end; ++place) {
            const size_t before = neighbour(place, -1), after = neighbour(place, 1);
            const Reading *one = at(neighbour(before, -1)), *two = at(before), *three = at(after),
                          *four = after == none ? nullptr : at(neighbour(after + 1, 1));
            const Strange with = Strange::in({one, two, &reading, three, four}),
                          without = Strange::in({one, two, three, four});
            places.push_back({with.falls - without.falls, with.clears - without.clears});
        }
        const auto best =
            std::ranges::min_element(places, {}, [](const Strange& each) { return each.falls + each.clears; });
        const size_t place = first + size_t(best - places.begin());
        const auto isSame = [&](size_t other) { return order_[other]->counters() == reading.counters(); };
        size_t from = place, to = place; // beside readings with the same counters it makes no difference
        while (from > first && isSame(from - 1))
            --from;
        while (to < end && isSame(to))
            ++to;
        for (size_t other = first; other <= end; ++other)
            isDoubtful = isDoubtful || ((other < from || other > to) && places[other - first].falls <= best->falls);
        const Reading* before = at(neighbour(place, -1));
        reading.isUnfilled = before && isUnfilled(before->values, reading.values);
        order_.insert(order_.begin() + qsizetype(place), &all_.emplace_back(std::move(reading)));
        return place;
    }

    // Calculates anew each reading before which another one stands than the one that it was counted from, and looks at
    // the money around the new ones.
    void count(Received& received)
    {
        const Reading* before = nullptr;
        bool hasPassed = false; // an unfilled one since `before`
        for (Reading* reading : order_) {
            if (reading->isUnfilled) {
                hasPassed = true;
                received.isUnfilled = received.isUnfilled || reading->isNew;
            }
            if (before && (before->isNew || reading->isNew)) {
                received.isLower = received.isLower || (!reading->isUnfilled && fallsBetween(*before, *reading) != 0);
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
    template <class IsIt>
    std::optional<size_t> placeOf(const IsIt& isIt) const
    {
        const auto found = std::ranges::find_if(order_, [&](const Reading* each) { return isIt(*each); });
        return found == order_.end() ? std::nullopt : std::optional(size_t(found - order_.begin()));
    }

    static constexpr size_t none = size_t(-1);
    const Reading* at(size_t place) const { return place < order_.size() ? order_[place] : nullptr; }

    // The nearest reading that has its counters, before a place (-1) or from it on (1).
    size_t neighbour(size_t place, int step) const
    {
        if (step < 0)
            --place;
        while (place < order_.size() && order_[place]->isUnfilled)
            place += size_t(step);
        return place < order_.size() ? place : none;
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
    bool isFirst = true;
    const std::optional<QString> stands = companies.companyOf(machine);
    received.isInRegister = stands.has_value();
    for (Row& row : sent) {
        Reading reading{std::move(row), true};
        if (const std::optional<size_t> same = account.placeOfSame(reading)) {
            received.wasThere = true;
            before = same;
            continue;
        }
        if (std::exchange(isFirst, false)) {
            if (!before)
                before = account.placeOfFrom(reading);
            received.isKnown = before.has_value();
        }
        // The company got another number since, or its last machine went: it is that of the reading before.
        if (received.isKnown && !companies.isInUse(reading.row.text(VEZA_).trimmed()))
            reading.row.set(VEZA_, account.companyAt(*before));
        received.isElsewhere = received.isElsewhere || (stands && reading.row.text(VEZA_).trimmed() != *stands);
        before = account.add(std::move(reading), before ? *before + 1 : account.size(), received.isDoubtful);
    }
    account.count(received);
    account.write(received);
    return received;
}

} // namespace accounts
