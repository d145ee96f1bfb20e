#include "shared/accounts/packages/order_of_day.h"

#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/operation_types.h"

#include <algorithm>
#include <array>

namespace accounts {

using namespace database;

namespace {

// How many of them are as high again as before the last clear memory.
int wentOn(const OrderedReading& beforeClear, const OrderedReading& reading)
{
    const auto &was = beforeClear.counters(), &is = reading.counters();
    return (was.in > 0 && is.in >= was.in) + (was.out > 0 && is.out >= was.out);
}

// Whether the money goes into the same sum of the same month, whichever of them stands first. Where one is ZERO, the
// companies tell the order.
bool isSameWorth(const OrderedReading* one, const OrderedReading* other)
{
    const ReadingKind kind = kindOf(one->values.kind), otherKind = kindOf(other->values.kind);
    const auto isSummedApart = [](ReadingKind of) { return of == ReadingKind::Start || of == ReadingKind::Test; };
    return one->counters() == other->counters()
           && (kind == ReadingKind::Zero || otherKind == ReadingKind::Zero
               || (isSummedApart(kind) == isSummedApart(otherKind)
                   && one->row.whole(MESEC_) == other->row.whole(MESEC_)));
}

// Puts the readings of one day that two people took into one order. Each side keeps its own.
// For every number of readings taken from either side it keeps two orders: the cheapest that ends with a stored
// reading, and the cheapest that ends with a sent one. What the next reading costs hangs on the one before it, so no
// other order can win later, and the work grows with the product of both sides, not with the number of all orders.
class Merging {
public:
    // `before` and `after` stand around the day. Of the orders in which the fewest counters fall, the one in which the
    // sent readings come first wins, or last. Hints: what clear memories and the machine's moves say of the order.
    Merging(const ReadingOrder& before, const ReadingOrder& stored, const ReadingOrder& sent, const ReadingOrder& after,
            bool looksAtHints, bool isSentFirst)
        : stored_(stored), sent_(sent), looksAtHints_(looksAtHints), isSentFirst_(isSentFirst),
          ends_((stored.size() + 1) * (sent.size() + 1))
    {
        End& start = at(0, 0)[Stored];
        start.cost = 0;
        for (const OrderedReading* reading : before)
            start = next(start, reading);
        start.cost = 0;
        std::vector<Stay> stays(sent.size());
        const auto pass = [&](const OrderedReading* reading) {
            for (size_t j = 0; j < sent.size(); ++j) {
                if (reading->isForCompanyOf(*sent[j]))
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
            for (const OrderedReading* reading : after)
                end = next(end, reading);
            end.isBehindSent = isBehindSent;
        }
    }

    ReadingOrder order() const
    {
        ReadingOrder order;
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
        const OrderedReading *last = nullptr, *beforeClear = nullptr;
        bool isBehindSent = false; // the last one
    };
    using Ends = std::array<End, 2>;

    Ends& at(size_t stored, size_t sent) { return ends_[stored * (sent_.size() + 1) + sent]; }
    const Ends& at(size_t stored, size_t sent) const { return ends_[stored * (sent_.size() + 1) + sent]; }

    bool choose(const Ends& ends) const
    {
        return isSentFirst_ ? ends[Sent].cost < ends[Stored].cost : ends[Sent].cost <= ends[Stored].cost;
    }
    End best(const Ends& ends, const OrderedReading* reading) const
    {
        Ends longer{next(ends[Stored], reading), next(ends[Sent], reading)};
        longer[Sent].isBehindSent = true;
        return longer[choose(longer)];
    }
    End next(const End& end, const OrderedReading* reading) const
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

    const ReadingOrder &stored_, &sent_;
    bool looksAtHints_, isSentFirst_;
    std::vector<Ends> ends_; // by how many of each side stand already
};

} // namespace

DayOrder orderOfDay(const ReadingOrder& before, const ReadingOrder& stored, const ReadingOrder& sent,
                    const ReadingOrder& after)
{
    constexpr size_t mostPairs = 1'000'000; // nobody reads a machine a thousand times a day
    if (stored.size() * sent.size() > mostPairs) {
        DayOrder day{stored, true};
        day.readings.insert(day.readings.end(), sent.begin(), sent.end());
        return day;
    }
    DayOrder day{Merging(before, stored, sent, after, true, true).order()};
    for (const auto& [looksAtHints, isSentFirst] : {std::pair(true, false), {false, true}, {false, false}}) {
        const ReadingOrder other = Merging(before, stored, sent, after, looksAtHints, isSentFirst).order();
        day.isDoubtful = day.isDoubtful || !std::ranges::equal(day.readings, other, isSameWorth);
    }
    return day;
}

} // namespace accounts
