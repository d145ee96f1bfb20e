#include "shared/accounts/packages/received_readings.h"

#include "platform/text/dates.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/accounts/reading/operation_types.h"

#include <algorithm>
#include <deque>
#include <optional>

namespace accounts {

using namespace database;
using tables::Row;

namespace {

struct OrderedReading {
    Row row;
    bool isNew;
    CountedValues values = CountedValues::of(row);
    const OrderedReading* from = nullptr; // what it was counted from, when it is stored
    bool isUnfilled = false;
    bool isChanged = false; // from what the table holds

    const CountedValues::States& counters() const { return values.counters[ElectronicInOut]; }
};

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

bool isCountedFrom(const ItemResults& results, const Row& row)
{
    bool isSame = results.previousReading == row.date(DAT0_);
    for (size_t pair = 0; isSame && pair < counterPairs.size(); ++pair) {
        const CounterPair& fields = counterPairs[pair];
        isSame = results.pairs[pair].in == row.scaled(fields.inPeriod, fields.decimals)
                 && results.pairs[pair].out == row.scaled(fields.outPeriod, fields.decimals);
    }
    return isSame;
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

    // Puts a new reading into its day, behind the one that it was counted from: where the fewest counters fall, and of
    // such places into the first. When the account lacks that one, into the last. Returns its place.
    size_t add(OrderedReading sent, std::optional<size_t> from)
    {
        const auto [begin, end] = placesOf(sent.values.reading);
        OrderedReading* const reading = &all_.emplace_back(std::move(sent));
        size_t place = std::clamp(from.value_or(0) + 1, begin, end), best = place;
        order_.insert(order_.begin() + qsizetype(place), reading);
        for (int fewest = againstOrder(begin, end); place < end;) {
            std::swap(order_[place], order_[place + 1]);
            ++place;
            if (const int here = againstOrder(begin, end); here < fewest || (!from && here == fewest)) {
                fewest = here;
                best = place;
            }
        }
        order_.erase(order_.begin() + qsizetype(place));
        order_.insert(order_.begin() + qsizetype(best), reading);
        return best;
    }

    void nameCompanies(const QSet<QString>& companies, const QString& present)
    {
        const auto behindStored =
            std::ranges::find(order_.rbegin(), order_.rend(), false, &OrderedReading::isNew).base();
        for (size_t place = 1; place < order_.size(); ++place)
            if (order_[place]->isNew && !companies.contains(companyOfItems(order_[place]->row.text(VEZA_))))
                order_[place]->row.set(VEZA_, order_.begin() + qsizetype(place) < behindStored
                                                  ? order_[place - 1]->row.text(VEZA_)
                                                  : present);
    }

    // Calculates anew each reading before which another one stands than the one that it was counted from.
    void count(Received& received)
    {
        const OrderedReading *last = nullptr, *before = nullptr;
        CountedFrom<CountedValues> from;
        for (OrderedReading* reading : order_) {
            reading->isUnfilled = !from.pass(reading->values);
            received.isDoubtful = received.isDoubtful || (last && contradicts(*last, *reading));
            last = reading;
            if (received.isKnown && before && before != reading->from) {
                const ItemResults results = calculateItem(before->values, reading->values);
                if (results.isKnown && !isCountedFrom(results, reading->row)) { // else it keeps every cent
                    setResults(reading->row, results);
                    reading->isChanged = true;
                }
            }
            if (!reading->isUnfilled)
                before = reading;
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
    // Whether the times of two people's readings tell another order, or none.
    static bool contradicts(const OrderedReading& one, const OrderedReading& next)
    {
        const QString time = one.row.text(SAT1_), nextTime = next.row.text(SAT1_);
        return one.isNew != next.isNew && one.values.reading == next.values.reading && !nextTime.isEmpty()
               && time >= nextTime;
    }

    // How many counters fall between the readings of a day, and those around it. After a clear memory they are low: one
    // that is as high as before it speaks against that order too.
    int againstOrder(size_t begin, size_t end) const
    {
        constexpr size_t around = 2;
        int falls = 0;
        const OrderedReading *last = nullptr, *beforeClear = nullptr;
        for (size_t place = begin - std::min(begin, around); place < std::min(end + 1 + around, order_.size());
             ++place) {
            const OrderedReading* const reading = order_[place];
            if (reading->isUnfilled)
                continue;
            const ReadingKind kind = kindOf(reading->values.kind);
            if (mayFall(kind)) {
                beforeClear = kind == ReadingKind::ClearMemory ? last : nullptr;
            } else if (last) {
                falls += fallsBetween(last->values, reading->values);
                if (beforeClear) {
                    const auto &was = beforeClear->counters(), &is = reading->counters();
                    falls += (was.in > 0 && is.in >= was.in) + (was.out > 0 && is.out >= was.out);
                }
            }
            last = reading;
        }
        return falls;
    }

    // The first one of that day, and the one behind the last. Old accounts have impossible dates among the others, so
    // it looks for the day as it is stored.
    std::pair<size_t, size_t> placesOf(QDate day) const
    {
        const QByteArray stored = text::DTOS(day).toLatin1();
        const auto found = std::ranges::equal_range(order_, QByteArrayView(stored), {},
                                                    [](const OrderedReading* each) { return each->row.stored(DAT1_); });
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

Received receiveReadings(std::vector<Row> stored, std::vector<Row> sent, const QSet<QString>& companies,
                         const QString& present)
{
    Received received;
    MergedAccount account(std::move(stored));
    std::ranges::stable_sort(sent, {}, [](const Row& row) { return row.date(DAT1_); });
    std::optional<size_t> before; // the place of the reading that the next one was counted from
    bool isFirst = true;
    for (Row& row : sent) {
        OrderedReading reading{std::move(row), true};
        if (const std::optional<size_t> same = account.placeOfSame(reading)) {
            before = same;
            continue;
        }
        if (std::exchange(isFirst, false)) {
            if (!before)
                before = account.placeOfFrom(reading);
            received.isKnown = before.has_value();
        }
        before = account.add(std::move(reading), before);
    }
    account.nameCompanies(companies, present);
    account.count(received);
    account.write(received);
    return received;
}

} // namespace accounts
