#include "shared/accounts/doubts/doubts.h"

#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/database/fields.h"
#include "shared/settings/period.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace accounts {

using namespace database;
using tables::Row;

namespace {

// Whether people still work on a reading: it is one of the last by date or by entry, or counted from such a one.
std::vector<bool> recentOnes(std::span<const Row> readings)
{
    constexpr size_t most = 4;
    std::vector<tables::RecordNumber> entered;
    for (const Row& reading : readings)
        entered.push_back(reading.record());
    const auto first = entered.end() - long(std::min(most, entered.size()));
    std::ranges::nth_element(entered, first);
    std::vector<bool> recent;
    bool wasEntered = false; // the one before
    for (const Row& reading : readings) {
        const bool isEntered = reading.record() >= *first;
        recent.push_back(recent.size() + most >= readings.size() || isEntered || wasEntered);
        wasEntered = isEntered;
    }
    return recent;
}

bool hasMonth(const ItemValues& reading)
{
    return reading.billingMonth >= 1 && reading.billingMonth <= 12;
}

// Days since its billing month began.
int delayOf(const ItemValues& reading)
{
    const int month = int(reading.billingMonth);
    return int(QDate(settings::billingYear(reading.reading, month), month, 1).daysTo(reading.reading));
}

// One is missing or has a digit too many or too few, or they are exchanged.
bool isMistyped(const ItemValues& is, const ItemValues& usual)
{
    const auto differs = [](qint64 one, qint64 other) {
        return one != other && (10 * one <= other || one == 10 * other);
    };
    return differs(is.commission1, usual.commission1) || differs(is.commission2, usual.commission2)
           || (is.commission1 != is.commission2 && is.commission1 == usual.commission2
               && is.commission2 == usual.commission1);
}

} // namespace

QString Doubt::line() const
{
    return u"%1: %2 - %3"_s.arg(text::dateText(day), english, serbian);
}

std::vector<Doubt> doubtsOf(std::span<const Row> readings, QDate today)
{
    std::vector<Doubt> doubts;
    const std::vector<bool> recent = recentOnes(readings);
    CountedFrom<ItemValues> from;
    bool isFirst = true;
    bool isDated = true;          // else the calculation would count the same money twice
    double most = 0;              // IN or OUT of one reading so far
    ItemValues billed;            // the last one that a bill holds
    int soonest = 0, latest = 48; // delays that fit to all billing months so far
    for (size_t place = 0; place < readings.size(); ++place) {
        const ItemValues is = ItemValues::of(readings[place]), was = from.of(readings[place]);
        const auto add = [&](Doubt::Kind kind, const QString& english, const QString& serbian) {
            const bool isNamed = !doubts.empty() && doubts.back().place == place;
            if (!isNamed && (recent[place] || kind == Doubt::Profit || !is.reading.isValid()))
                doubts.push_back({kind, place, recent[place], is.reading, english, serbian});
        };
        isDated = isDated && is.reading.isValid();
        if (!is.reading.isValid() || today < is.reading)
            add(Doubt::Date, u"the date is missing or after today"_s, u"datum nedostaje ili je posle današnjeg"_s);
        if (!from.pass(is)) {
            add(Doubt::NoCounters, u"the counters are missing"_s, u"nedostaju brojači"_s);
            continue;
        }
        const ReadingKind kind = kindOf(is.kind);
        try {
            Row calculated = readings[place];
            OBRACUNAJ_JEDNU_STAVKU(was, calculated);
            const qint64 profit = calculated.hundredths(ZARA1_);
            const bool isLife =
                isFirst && kind == ReadingKind::Play; // of the machine, until its start counters are there
            if (isLife && (profit != 0 || is.profit != 0))
                add(Doubt::Start, u"the start counters are missing"_s, u"nedostaju početni brojači"_s);
            else if (profit != is.profit && isDated)
                add(Doubt::Profit, u"the profit is old: press CALCULATION"_s,
                    u"zarada je stara: pritisnite CALCULATION"_s);
        } catch (const std::overflow_error&) { // a damaged counter
            break;
        }
        const CountedValues::States &old = was.counters[ElectronicInOut], &now = is.counters[ElectronicInOut];
        const double in = double(now.in - old.in), out = double(now.out - old.out);
        if (isFirst) {
            isFirst = false; // there is nothing to compare it with
        } else if (isLower(was, is)) {
            add(Doubt::Lower, u"a counter is lower than before"_s, u"brojač je niži nego pre"_s);
        } else if (kind == ReadingKind::Play) {
            if ((most > 0 && std::max(in, out) > 20 * most) || out > 3 * std::max(in, 0.))
                add(Doubt::Jump, u"IN and OUT went on otherwise than usual"_s,
                    u"IN i OUT nisu išli dalje kao obično"_s);
            most = std::max({most, in, out});
        } else if (was.reading.daysTo(is.reading) > 3 && was.company == is.company && was.history == is.history
                   && (kind == ReadingKind::ClearMemory ? in <= 0 : in > most / 10)) {
            add(Doubt::Unbilled, u"what was played before it is on no bill"_s,
                u"igra pre njega nije ni u jednom računu"_s);
        }
        if (!isBilled(is))
            continue;
        if (!hasMonth(is)) {
            if (!billed.reading.isValid() || hasMonth(billed)) // a firm that bills without months is told once
                add(Doubt::NoMonth, u"the billing month is missing"_s, u"nedostaje obračunski mesec"_s);
        } else if (const int delay = delayOf(is); delay < soonest || latest < delay) {
            add(Doubt::Month, u"the billing month is unlike the date"_s, u"obračunski mesec ne odgovara datumu"_s);
        } else {
            soonest = std::max(soonest, delay - 30), latest = std::min(latest, delay + 30);
        }
        if (billed.reading.isValid() && isMistyped(is, billed)) {
            if (is.commission1 == 0 && is.commission2 == 0)
                add(Doubt::NoPercentages, u"the percentages are missing"_s, u"nedostaju procenti"_s);
            else
                add(Doubt::Percentages, u"the percentages are unlike those before"_s, u"procenti nisu kao pre"_s);
        }
        billed = is;
    }
    std::ranges::stable_sort(doubts, {}, [](const Doubt& each) { return std::pair(each.kind, !each.isRecent); });
    return doubts;
}

} // namespace accounts
