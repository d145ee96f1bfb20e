#include "shared/accounts/steps/known_reading.h"

#include "shared/accounts/reading/counters.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::FieldType;
using tables::Row;
using Column = tables::Structure::Column;

namespace {

bool isNoted(const Column& column)
{
    return column.name == ZNAK_.name || column.name == MERVO_.name;
}

bool isCalculated(const Column& column)
{
    const auto is = [&](Field field) { return column.name == field.name; };
    return std::ranges::any_of(counterPairs,
                               [&](const CounterPair& pair) {
                                   return is(pair.inPeriod) || is(pair.outPeriod) || is(pair.profit) || is(pair.payout);
                               })
           || std::ranges::any_of(std::array{PROV0_, PROV1_, DAT0_, DAYS_, GAMED_, MISD_, GAME1D_, MIS1D_}, is);
}

// Numbers by value: "12.5" and "12.50" are the same, and so are a blank and 0.
bool isSameValue(const Column& column, const Row& one, const Row& other)
{
    const Field field{column.name.constData()};
    if (one.stored(field) == other.stored(field))
        return true;
    switch (column.type) {
    case FieldType::Number: {
        // What is no number at all must not keep an account from being stored.
        const std::optional<qint64> number = one.number(field, column.decimals);
        return number && number == other.number(field, column.decimals);
    }
    case FieldType::Date: return one.date(field) == other.date(field);
    case FieldType::Text: break;
    }
    return one.text(field) == other.text(field);
}

} // namespace

bool isSameItem(const Row& one, const Row& other)
{
    return std::ranges::all_of(one.structure()->columns(), [&](const Column& column) {
        return isNoted(column) || isSameValue(column, one, other);
    });
}

bool isSameEntry(const Row& one, const Row& other)
{
    return std::ranges::all_of(one.structure()->columns(), [&](const Column& column) {
        return isSameValue(column, one, other) || isNoted(column) || isCalculated(column);
    });
}

void copyEntry(const Row& from, Row& to)
{
    Row values = to; // an old table has its own fields
    (void)values.copyFrom(from);
    for (const Column& column : to.structure()->columns())
        if (const Field field{column.name.constData()};
            !isNoted(column) && !isCalculated(column) && !isSameValue(column, values, to))
            to.setStored(field, values.stored(field));
}

KnownReading::KnownReading(std::span<const Row> account, size_t place) : row_(account[place])
{
    for (size_t other = 0; other < account.size(); ++other) {
        if (!isSameEntry(row_, account[other]))
            continue;
        twin_ += other < place;
        ++twins_;
    }
}

std::optional<size_t> KnownReading::findIn(std::span<const Row> account) const
{
    std::vector<size_t> same;
    for (size_t place = 0; place < account.size(); ++place) {
        if (!isSameEntry(row_, account[place]))
            continue;
        if (account[place].record() == row_.record())
            return place;
        same.push_back(place);
    }
    return same.size() == twins_ ? std::optional(same[twin_]) : std::nullopt;
}

} // namespace accounts
