#include "shared/accounts/packages/received_readings.h"

#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/packages/order_of_day.h"
#include "shared/accounts/reading/operation_types.h"

#include <algorithm>
#include <deque>
#include <optional>

namespace accounts {

using namespace database;
using tables::Row;

namespace {

// The machine may have gone to the history since the reading was sent.
bool isSameKind(const QString& stored, const QString& sent)
{
    return stored.trimmed() == sent.trimmed() || (stored.trimmed() == endOfWork && kindOf(sent) == ReadingKind::Play);
}

bool isSameReading(const OrderedReading& stored, const OrderedReading& sent)
{
    const auto said = [](const OrderedReading& reading) {
        const CountedValues& item = reading.values;
        return std::tuple(item.reading, item.counters, item.game, item.mystery, item.game1, item.mystery1);
    };
    return said(stored) == said(sent) && isSameKind(stored.values.kind, sent.values.kind)
           && stored.row.text(SAT1_) == sent.row.text(SAT1_);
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

// All readings of a machine in their order, with the new ones put among those that are stored.
class MergedAccount {
public:
    explicit MergedAccount(std::vector<Row> stored)
    {
        CountedFrom<CountedValues> from;
        const OrderedReading* before = nullptr;
        for (Row& row : stored) {
            OrderedReading& reading = all_.emplace_back(std::move(row), false);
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
    std::optional<size_t> placeOfFrom(const OrderedReading& first) const
    {
        return placeOf(first.row.date(DAT0_), [&](const OrderedReading& each) {
            return each.values.reading <= first.values.reading
                   && isCountedFrom(calculateItem(each.values, first.values), first.row);
        });
    }
    std::optional<size_t> placeOfSame(const OrderedReading& reading) const
    {
        return placeOf(reading.values.reading,
                       [&](const OrderedReading& each) { return !each.isNew && isSameReading(each, reading); });
    }

    // Puts readings of one day into it, not before `earliest`, where the fewest counters fall, and of such places into
    // the first. Returns the place of the last one. `isDoubtful`: in another order no more of them fall, and it would
    // give other figures.
    size_t add(std::vector<OrderedReading>& sent, size_t earliest, bool& isDoubtful)
    {
        const auto [begin, end] = placesOf(sent.front().values.reading);
        const size_t first = std::min(std::max(begin, earliest), end);
        ReadingOrder added;
        for (OrderedReading& reading : sent)
            added.push_back(&all_.emplace_back(std::move(reading)));

        constexpr size_t around = 2; // readings of other days
        ReadingOrder before, stored, after;
        for (size_t place = first; place-- > 0 && before.size() < around;)
            if (!order_[place]->isUnfilled)
                before.insert(before.begin(), order_[place]);
        for (size_t place = first; place < order_.size() && after.size() < around; ++place)
            if (!order_[place]->isUnfilled)
                (place < end ? stored : after).push_back(order_[place]);

        const DayOrder day = orderOfDay(before, stored, added, after);
        isDoubtful = isDoubtful || day.isDoubtful || mayBeOneReading(day.readings);

        size_t place = first, last = first;
        for (const OrderedReading* reading : day.readings) {
            if (std::ranges::find(added, reading) != added.end()) {
                last = place;
                order_.insert(order_.begin() + qsizetype(place++), const_cast<OrderedReading*>(reading));
            } else {
                while (order_[place++] != reading) {
                }
            }
        }
        return last;
    }

    // Calculates anew each reading before which another one stands than the one that it was counted from.
    void count(Received& received)
    {
        const OrderedReading *before = nullptr, *withPercentages = nullptr;
        CountedFrom<CountedValues> from;
        for (OrderedReading* reading : order_) {
            reading->isUnfilled = !from.pass(reading->values);
            if (received.isKnown && before && before != reading->from) {
                const bool hasOthers = withPercentages && takePercentages(*withPercentages, *reading);
                const ItemResults results = calculateItem(before->values, reading->values);
                if (results.isKnown
                    && (hasOthers || !isCountedFrom(results, reading->row))) { // else it keeps every cent
                    received.isRecounted = received.isRecounted || !hasFigures(reading->row, results);
                    received.hasOtherPercentages =
                        received.hasOtherPercentages || (hasOthers && results.pairs[ElectronicInOut].profit != 0);
                    setResults(reading->row, results);
                    reading->isChanged = true;
                }
            }
            if (!reading->isUnfilled) {
                before = reading;
                if (tellsPercentages(ItemValues::of(reading->row)))
                    withPercentages = reading;
            }
            received.account.push_back(reading->row);
        }
    }

    // The rows of one day keep their records, in the order of the account.
    void write(Received& received) const
    {
        for (auto first = order_.begin(); first != order_.end();) {
            const auto end =
                std::find_if(first, order_.end(), [day = (*first)->values.reading](const OrderedReading* each) {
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
    // A new reading has the percentages that its worker knew. What the office has changed since holds, unless he has
    // set his own.
    static bool takePercentages(const OrderedReading& before, OrderedReading& reading)
    {
        const CountedValues& known = before.values;
        CountedValues& sent = reading.values;
        const bool areMissing = known.commission1 == 0 && known.commission2 == 0; // the office forgot them
        const bool areSame = known.commission1 == sent.commission1 && known.commission2 == sent.commission2;
        if (!reading.isNew || reading.hasOwnPercentages || areMissing || areSame || !reading.isForCompanyOf(before))
            return false;
        sent.commission1 = known.commission1;
        sent.commission2 = known.commission2;
        return reading.row.setScaled(PROC0_, sent.commission1, 2) && reading.row.setScaled(PROC1_, sent.commission2, 2);
    }

    // Whether a new reading may be a stored one that was mistyped, and read again or corrected: they have the same
    // time, or differ in IN or OUT alone, or their times contradict their order.
    static bool mayBeOneReading(const ReadingOrder& day)
    {
        for (size_t place = 0; place < day.size(); ++place)
            for (size_t later = place + 1; later < day.size(); ++later) {
                const OrderedReading &one = *day[place], &other = *day[later];
                const auto &is = one.counters(), &was = other.counters();
                const QString time = one.row.text(SAT1_), otherTime = other.row.text(SAT1_);
                const bool isLaterThanNext = !otherTime.isEmpty() && time > otherTime;
                if (one.isNew != other.isNew
                    && ((!time.isEmpty() && time == otherTime) || (is.in == was.in) != (is.out == was.out)
                        || (is != was && isLaterThanNext)))
                    return true;
            }
        return false;
    }

    // The first one of that day, and the one behind the last.
    std::pair<size_t, size_t> placesOf(QDate day) const
    {
        const auto found =
            std::ranges::equal_range(order_, day, {}, [](const OrderedReading* each) { return each->values.reading; });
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

    std::deque<OrderedReading> all_;
    std::vector<OrderedReading*> order_;
};

} // namespace

Received receiveReadings(const tables::Table& items, const QString& machine, std::vector<Row> sent,
                         MachineCompanies& companies)
{
    Received received;
    MergedAccount account(readingsOf(items, machine));
    std::ranges::stable_sort(sent, {}, [](const Row& row) { return row.date(DAT1_); });
    std::optional<size_t> before;    // the place of the reading that the next one was counted from
    std::vector<OrderedReading> day; // new ones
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
        OrderedReading reading{std::move(row), true};
        reading.hasOwnPercentages = reading.row.text(STAT_) == ownPercentages;
        reading.row.set(STAT_, QStringView());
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
