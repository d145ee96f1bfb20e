#include "shared/accounts/received_readings.h"

#include "shared/accounts/clear_memory.h"
#include "shared/accounts/placed_readings.h"
#include "shared/accounts/unfilled_readings.h"
#include "shared/database/layouts.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Row;
using Account = std::vector<PlacedReading>;

namespace {

bool isSameReading(const Row& one, const Row& other)
{
    if (one.stored(DAT1_) != other.stored(DAT1_) || one.text(SAT1_) != other.text(SAT1_))
        return false;
    const auto said = [](const ItemValues& item) {
        return std::tuple(item.kind.trimmed(), item.counters, item.game, item.mystery, item.game1, item.mystery1);
    };
    return said(ItemValues::countedOf(one)) == said(ItemValues::countedOf(other));
}

// What speaks against one reading following another: counters that went down, then money.
struct Price {
    int falls = 0;
    qint64 counted = 0;

    static Price of(const Row* before, const Row* after)
    {
        if (!before || !after)
            return {};
        const ItemValues one = ItemValues::countedOf(*before), other = ItemValues::countedOf(*after);
        const ItemValues::States &was = one.counters[ElectronicInOut], &is = other.counters[ElectronicInOut];
        const bool mayFall = isClearMemory(*after) || isZeroItem(other.kind);
        return {!mayFall && (is.in < was.in || is.out < was.out), calculateItem(one, other).pairs[ElectronicInOut].in};
    }
    Price operator+(const Price& other) const { return {falls + other.falls, counted + other.counted}; }
    Price operator-(const Price& other) const { return {falls - other.falls, counted - other.counted}; }
    auto operator<=>(const Price&) const = default;
};

// The nearest reading from `place` on that has counters; `step` is -1 or 1.
const Row* neighbour(const Account& account, qsizetype place, int step, const Row& sent)
{
    const ItemValues values = ItemValues::countedOf(sent);
    while (place >= 0 && place < std::ssize(account)
           && isUnfilled(values, ItemValues::countedOf(*account[size_t(place)].row)))
        place += step;
    return place >= 0 && place < std::ssize(account) ? account[size_t(place)].row : nullptr;
}

// Readings of one day stand as they arrived, but the worker may have taken his before one that was stored meanwhile.
// It goes where the counters of the day rise and where it counts the least, and never right behind a clear memory of
// that day: what was played before it would count from zero.
size_t placeOf(const Account& account, size_t earliest, const Row& sent)
{
    const auto isAfter = [&](const PlacedReading& each) { return each.row->date(DAT1_) > sent.date(DAT1_); };
    const size_t last = size_t(std::ranges::find_if(account, isAfter) - account.begin());
    size_t best = last;
    std::optional<Price> least;
    for (size_t place = last;; --place) {
        const bool isBehindOneOfItsDay = place > earliest && account[place - 1].row->date(DAT1_) == sent.date(DAT1_);
        if (!isBehindOneOfItsDay && place == last)
            return last;
        if (!isBehindOneOfItsDay || !isClearMemory(*account[place - 1].row)) {
            const Row* before = neighbour(account, qsizetype(place) - 1, -1, sent);
            const Row* after = neighbour(account, qsizetype(place), 1, sent);
            const Price price = Price::of(before, &sent) + Price::of(&sent, after) - Price::of(before, after);
            if (!least || price < *least) {
                least = price;
                best = place;
            }
        }
        if (!isBehindOneOfItsDay)
            return best;
    }
}

// The rows of one day keep their records, in the order of the account.
void write(const Account& account, Closing& closing)
{
    for (auto first = account.begin(); first != account.end();) {
        const QDate day = first->row->date(DAT1_);
        const auto end =
            std::find_if(first, account.end(), [&](const auto& each) { return each.row->date(DAT1_) != day; });
        auto reading = first;
        for (auto place = first; place != end; ++place) {
            if (place->from == PlacedReading::Here)
                continue;
            if (reading->row != place->row) {
                Row row = *place->row;
                row.copyFrom(*reading->row);
                closing.changed.emplace(row.record(), std::move(row));
            } else if (reading->isRecounted) {
                closing.changed.emplace(reading->row->record(), *reading->row);
            }
            ++reading;
        }
        for (; reading != end; ++reading)
            closing.added.push_back(*reading->row);
        first = end;
    }
}

} // namespace

const Row* readingCountedFrom(std::span<const Row> account, const Row& first)
{
    const auto found = std::find_if(account.rbegin(), account.rend(), [&](const Row& stored) {
        return stored.date(DAT1_) == first.date(DAT0_) && stored.date(DAT1_) <= first.date(DAT1_)
               && isCountedFrom(ItemValues::countedOf(stored), first);
    });
    return found == account.rend() ? nullptr : &*found;
}

Received receiveReadings(const tables::Table& archive, const QString& machine, std::vector<Row> sent,
                         ChangedNumbers& numbers, Closing& closing)
{
    std::vector<Row> stored = itemsOf(archive, machine);
    Received received;
    received.wasThere =
        std::erase_if(sent,
                      [&](const Row& row) {
                          return std::ranges::any_of(stored, [&](const Row& each) { return isSameReading(each, row); });
                      })
        != 0;
    if (sent.empty())
        return received;
    std::ranges::stable_sort(sent, {}, [](const Row& row) { return row.date(DAT1_); });

    const Row* const from = readingCountedFrom(stored, sent.front());
    received.isKnown = from != nullptr;
    size_t earliest = from ? size_t(from - stored.data()) + 1 : stored.size();
    if (from)
        numbers.follow(machine, sent);
    Account account;
    for (Row& row : stored)
        account.push_back({&row, PlacedReading::Elsewhere});
    for (Row& row : sent) {
        received.isDoubtful =
            received.isDoubtful || std::ranges::any_of(stored, [&](const Row& each) {
                const bool isNews = !from || &each > from; // to the worker
                const bool isHigher = each.hundredths(ULAZ1_) > row.hundredths(ULAZ1_);
                return each.date(DAT1_) == row.date(DAT1_)
                       && (isNews ? isHigher || isClearMemory(each) : isHigher && !isClearMemory(row));
            });
        const size_t place = placeOf(account, earliest, row);
        account.insert(account.begin() + qsizetype(place), {&row, PlacedReading::Here});
        earliest = place + 1;
    }
    recount(account, [&](const PlacedReading& before, const PlacedReading& reading) {
        return from && (before.from == PlacedReading::Here || reading.from == PlacedReading::Here)
               && !isCountedFrom(ItemValues::countedOf(*before.row), *reading.row); // else it keeps every cent
    });
    received.isRecounted = std::ranges::any_of(account, &PlacedReading::isRecounted);
    received.isUnfilled = std::ranges::any_of(account, &PlacedReading::isUnfilled);
    write(account, closing);
    return received;
}

} // namespace accounts
