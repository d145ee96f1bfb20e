#include "shared/accounts/placed_readings.h"

#include "shared/accounts/account_rules.h"
#include "shared/accounts/operation_types.h"

#include <algorithm>
#include <optional>

namespace accounts {

using namespace database;
using tables::Row;
using Account = std::vector<PlacedReading>;

namespace {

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
        const bool mayFall = accounts::mayFall(kindOf(other.kind));
        return {!mayFall && is.in < was.in, calculateItem(one, other).pairs[ElectronicInOut].in};
    }
    Price operator+(const Price& other) const { return {falls + other.falls, counted + other.counted}; }
    Price operator-(const Price& other) const { return {falls - other.falls, counted - other.counted}; }
    auto operator<=>(const Price&) const = default;
};

// The nearest reading from `place` on that has counters; `step` is -1 or 1.
const Row* neighbour(const Account& account, qsizetype place, int step, const Row& reading)
{
    const ItemValues values = ItemValues::countedOf(reading);
    while (place >= 0 && place < std::ssize(account)
           && isUnfilled(values, ItemValues::countedOf(*account[size_t(place)].row)))
        place += step;
    return place >= 0 && place < std::ssize(account) ? account[size_t(place)].row : nullptr;
}

size_t placeOf(const Account& account, size_t earliest, const Row& reading)
{
    const auto isAfter = [&](const PlacedReading& each) { return each.row->date(DAT1_) > reading.date(DAT1_); };
    const size_t last = size_t(std::ranges::find_if(account, isAfter) - account.begin());
    size_t best = last;
    std::optional<Price> least;
    for (size_t place = last;; --place) {
        const Row* before = neighbour(account, qsizetype(place) - 1, -1, reading);
        const Row* after = neighbour(account, qsizetype(place), 1, reading);
        const Price price = Price::of(before, &reading) + Price::of(&reading, after) - Price::of(before, after);
        if (!least || price < *least) {
            least = price;
            best = place;
        }
        if (place <= earliest || account[place - 1].row->date(DAT1_) != reading.date(DAT1_))
            return best;
    }
}

} // namespace

bool isCountedFrom(const ItemValues& before, const Row& item)
{
    const ItemResults results = calculateItem(before, ItemValues::countedOf(item));
    bool isSame = results.previousReading == item.date(DAT0_);
    for (size_t pair = 0; isSame && pair < counterPairs.size(); ++pair) {
        const CounterPair& fields = counterPairs[pair];
        isSame = results.pairs[pair].in == item.scaled(fields.inPeriod, fields.decimals)
                 && results.pairs[pair].out == item.scaled(fields.outPeriod, fields.decimals);
    }
    return isSame;
}

size_t place(Account& account, size_t earliest, Row& reading)
{
    const size_t place = placeOf(account, earliest, reading);
    account.insert(account.begin() + qsizetype(place), {&reading, PlacedReading::Here});
    return place;
}

void recount(std::span<PlacedReading> account,
             const std::function<bool(const PlacedReading& before, const PlacedReading& reading)>& isApart)
{
    const PlacedReading* before = nullptr;
    ItemValues states;
    for (PlacedReading& reading : account) {
        if (before && isApart(*before, reading)) {
            OBRACUNAJ_JEDNU_STAVKU(states, *reading.row);
            reading.isChanged = true;
        }
        ItemValues own = ItemValues::countedOf(*reading.row);
        reading.isUnfilled = isUnfilled(states, own);
        if (!reading.isUnfilled) {
            before = &reading;
            states = std::move(own);
        }
    }
}

Closing written(const Account& account)
{
    Closing closing;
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
            } else if (reading->isChanged) {
                closing.changed.emplace(reading->row->record(), *reading->row);
            }
            ++reading;
        }
        for (; reading != end; ++reading)
            closing.added.push_back(*reading->row);
        first = end;
    }
    return closing;
}

} // namespace accounts
