#include "shared/accounts/steps/account_readings.h"

#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/item_fields.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"

#include <algorithm>
#include <array>
#include <tuple>

namespace accounts {

using namespace database;
using tables::Row;

namespace {

// Nobody has filled in those before it; end = all of them. `before` is what stood before them.
template <class Readings>
auto firstCounted(Readings& readings, const CountedValues& before = {})
{
    auto first = readings.end();
    for (auto reading = readings.begin(); reading != readings.end(); ++reading)
        if (!isDeadRow(*reading) && (first == readings.end() || placeOf(*reading) < placeOf(*first))
            && !isUnfilled(before, CountedValues::of(*reading)))
            first = reading;
    return first;
}

bool isSameStart(const CountedValues& one, const CountedValues& other)
{
    const auto values = [](const CountedValues& of) {
        return std::tie(of.reading, of.counters, of.game, of.mystery, of.game1, of.mystery1, of.isUnknown);
    };
    return values(one) == values(other);
}

// What each reading is counted from, by its place in `readings`.
std::vector<CountedValues> startsOf(const std::vector<Row>& readings)
{
    std::vector<size_t> order;
    for (size_t place = 0; place < readings.size(); ++place)
        if (!isDeadRow(readings[place]))
            order.push_back(place);
    std::ranges::sort(order, {}, [&](size_t place) { return std::pair(placeOf(readings[place]), place); });
    std::vector<CountedValues> starts(readings.size());
    CountedFrom<CountedValues> from;
    for (const size_t place : order) {
        starts[place] = from.of(readings[place]);
        from.pass(CountedValues::of(readings[place]));
    }
    return starts;
}

// The money that a bill takes from a reading.
std::array<qint64, 3> billed(const Row& reading)
{
    return {reading.hundredths(ZARA1_), reading.hundredths(PROV0_), reading.hundredths(PROV1_)};
}

// What an account was counted from, but no longer holds.
bool isGone(const CountedValues& start, const std::vector<Row>& readings)
{
    const auto isThat = [&](const Row& reading) {
        const CountedValues values = CountedValues::of(reading);
        return values.reading == start.reading
               && (kindOf(values.kind) == ReadingKind::Zero || isSameStart(values, start));
    };
    return start.hasCounters() && !start.isUnknown && std::ranges::none_of(readings, isThat);
}

// The same as a reading of its own before the first one.
Row startLine(const Row& blank, const Row& first, const CountedValues& start)
{
    Row line = blank;
    for (const Field field : {ROBS_, GRUP_, VEZA_, DAT3_})
        line.setStored(field, first.stored(field));
    line.set(OPIS_, u"ZERO");
    line.set(DAT1_, start.reading);
    const auto set = [&](Field field, qint64 state, int decimals = 2) { (void)line.setScaled(field, state, decimals); };
    for (size_t pair = 0; pair < counterPairs.size(); ++pair) {
        set(counterPairs[pair].in, start.counters[pair].in, counterPairs[pair].decimals);
        set(counterPairs[pair].out, start.counters[pair].out, counterPairs[pair].decimals);
    }
    set(GAME_, start.game);
    set(MISTERY_, start.mystery);
    set(GAME1_, start.game1);
    set(MISTERY1_, start.mystery1);
    OBRACUNAJ_JEDNU_STAVKU({}, line);
    return line;
}

} // namespace

ItemValues AccountReadings::countedFrom(const Row& reading) const
{
    const auto first = firstCounted(readings);
    const ItemValues start =
        CountedFrom<ItemValues>().of(first == readings.end() || first->record() == reading.record() ? reading : *first);
    CountedFrom<ItemValues> from;
    if (start.reading.isValid())
        from = CountedFrom(start);
    for (const Row& each : readings)
        if (each.record() != reading.record() && placeOf(each) < placeOf(reading))
            from.pass(ItemValues::of(each));
    return from.of({});
}

QString AccountReadings::otherCompany(const Row& reading) const
{
    QString before, after;
    bool hasLeft = false, isLast = true;
    for (const Row& each : readings) {
        const QString company = each.text(VEZA_).trimmed();
        if (each.record() == reading.record())
            continue;
        if (placeOf(each) < placeOf(reading)) {
            before = company;
            hasLeft = each.date(DAT3_).isValid() && each.date(DAT3_) < reading.date(DAT1_);
        } else {
            isLast = false;
            if (after.isEmpty())
                after = company;
        }
    }
    if (hasLeft && isLast) // the next company's first one
        return {};
    const QString own = reading.text(VEZA_).trimmed();
    const auto isOther = [&](const QString& company) { return !company.isEmpty() && company != own; };
    return isOther(after) ? after : isOther(before) ? before : QString();
}

// Behind early years that were removed, only the first reading's own figures tell what it was counted from. A step that
// leaves no such reading at the beginning leaves a ZERO, and the account goes on like any other. Else the next reading
// takes over; start and test counters had earned nothing for a bill. What CALCULATION would make of that, the account
// says. Where one company's readings were emptied, the next company keeps its own profit, as behind early years.
void AccountReadings::beginAnew(const std::vector<Row>& before)
{
    const auto was = firstCounted(before);
    if (was == before.end() || !was->date(DAT1_).isValid()) // nobody knows where that one belonged
        return;
    CountedValues start = CountedValues::of(*was);
    const ReadingKind kind = kindOf(start.kind);
    const CountedValues removed = removedBefore(*was);
    if (kind != ReadingKind::Zero && !isEmptied && isGone(removed, readings)) {
        const auto first = firstCounted(readings);
        if (first == readings.end() || !isSameStart(removedBefore(*first), removed))
            readings.push_back(startLine(blank, *was, removed));
        return;
    }

    start.reading = {};
    const auto is = firstCounted(readings, start);
    const bool isEmpty = is == readings.end();
    for (Row& reading : readings) // what nobody has filled in must not pass for a start at 0
        if (!isDeadRow(reading) && (isEmpty || placeOf(reading) < placeOf(*is)))
            reading.set(DAT0_, isEmpty ? QDate() : reading.date(DAT1_).addDays(-1));
    if (isEmpty || is->record() == was->record() || placeOf(*is) < placeOf(*was))
        return; // it was calculated when it was typed
    if (isEmptied) {
        is->set(DAT0_, std::min(is->date(DAT0_), is->date(DAT1_).addDays(-1))); // its own day would be a start at 0
        return;
    }
    if (kind == ReadingKind::Play) {
        start = readStart(*was);
        start.reading = {};
    }
    is->set(DAT0_, is->date(DAT1_));
    OBRACUNAJ_JEDNU_STAVKU(start, *is);
}

void AccountReadings::countOn(const std::vector<Row>& before)
{
    const auto was = startsOf(before), is = startsOf(readings);
    const auto first = firstCounted(before);
    for (size_t place = 0; place < before.size(); ++place) {
        if (isDeadRow(readings[place]) || isSameStart(was[place], is[place]))
            continue;
        if (first == before.begin() + qsizetype(place) && was[place].reading.isValid())
            continue; // its own figures tell what early years have left
        Row calculated = readings[place];
        OBRACUNAJ_JEDNU_STAVKU(is[place], calculated);
        if (billed(calculated) == billed(readings[place]))
            readings[place] = calculated;
    }
}

} // namespace accounts
