#include "shared/accounts/received_readings.h"

#include "shared/accounts/operation_types.h"
#include "shared/accounts/placed_readings.h"
#include "shared/database/layouts.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Row;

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

} // namespace

const Row* readingCountedFrom(std::span<const Row> account, const Row& first)
{
    // A clear memory fits behind each reading of a day: the later ones may be news to the worker.
    const auto found = std::ranges::find_if(account, [&](const Row& stored) {
        return stored.date(DAT1_) == first.date(DAT0_) && stored.date(DAT1_) <= first.date(DAT1_)
               && isCountedFrom(ItemValues::countedOf(stored), first);
    });
    return found == account.end() ? nullptr : &*found;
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
        numbers.follow(archive, machine, sent);
    std::vector<PlacedReading> account;
    for (Row& row : stored)
        account.push_back({&row, PlacedReading::Elsewhere});
    for (Row& row : sent) {
        received.isDoubtful = received.isDoubtful || std::ranges::any_of(stored, [&](const Row& each) {
                                  const bool isNews = !from || &each > from; // to the worker
                                  const bool isHigher = each.hundredths(ULAZ1_) > row.hundredths(ULAZ1_);
                                  return each.date(DAT1_) == row.date(DAT1_)
                                         && (isNews ? isHigher || kindOf(each.text(OPIS_)) == ReadingKind::ClearMemory
                                                    : isHigher && kindOf(row.text(OPIS_)) != ReadingKind::ClearMemory);
                              });
        earliest = place(account, earliest, row) + 1;
    }
    recount(account, [&](const PlacedReading& before, const PlacedReading& reading) {
        return from && (before.from == PlacedReading::Here || reading.from == PlacedReading::Here)
               && !isCountedFrom(ItemValues::countedOf(*before.row), *reading.row); // else it keeps every cent
    });
    received.isRecounted = std::ranges::any_of(account, &PlacedReading::isChanged);
    received.isUnfilled = std::ranges::any_of(account, &PlacedReading::isUnfilled);
    closing = written(account);
    return received;
}

} // namespace accounts
