#include "shared/accounts/doubts/doubts.h"

#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/database/fields.h"
#include "shared/settings/period.h"

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <utility>

namespace accounts {

using namespace database;
using tables::Row;

namespace {

constexpr struct {
    QStringView english, serbian;
} sentences[] = {
    {u"the date is missing or after today", u"datum nedostaje ili je posle današnjeg"},
    {u"the account does not begin with the start counters", u"račun ne počinje početnim brojačima"},
    {u"the profit is old: press CALCULATION", u"zarada je stara: pritisnite CALCULATION"},
    {u"a counter is lower than before", u"brojač je niži nego pre"},
    {u"IN and OUT went on otherwise than usual", u"IN i OUT nisu išli dalje kao obično"},
    {u"what was played before it is on no bill", u"igra pre njega nije ni u jednom računu"},
    {u"the billing month is unlike the date", u"obračunski mesec ne odgovara datumu"},
    {u"the percentages are unlike those before", u"procenti nisu kao pre"},
    {u"the counters are missing", u"nedostaju brojači"},
    {u"the billing month is missing", u"nedostaje obračunski mesec"},
    {u"the percentages are missing", u"nedostaju procenti"},
};
static_assert(std::size(sentences) == Doubt::NoPercentages + 1);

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

// `most`: IN or OUT of one reading so far.
std::optional<Doubt::Kind> doubtOfCounters(const ItemValues& was, const ItemValues& is, double& most)
{
    const ReadingKind kind = kindOf(is.kind);
    const CountedValues::States &old = was.counters[ElectronicInOut], &now = is.counters[ElectronicInOut];
    const double in = double(now.in - old.in), out = double(now.out - old.out);
    if (isLower(was, is))
        return Doubt::Lower;
    if (kind == ReadingKind::Play) {
        const bool isJump = (most > 0 && std::max(in, out) > 20 * most) || out > 3 * std::max(in, 0.);
        most = std::max({most, in, out});
        return isJump ? std::optional(Doubt::Jump) : std::nullopt;
    }
    const bool isUnbilled = was.reading.daysTo(is.reading) > 3 && was.company == is.company && was.history == is.history
                            && (kind == ReadingKind::ClearMemory ? in <= 0 : in > most / 10);
    return isUnbilled ? std::optional(Doubt::Unbilled) : std::nullopt;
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
    bool isDated = true; // else the calculation would count the same money twice
    double most = 0;
    ItemValues billed;            // the last one that a bill holds
    int soonest = 0, latest = 48; // delays that fit to all billing months so far
    for (size_t place = 0; place < readings.size(); ++place) {
        const ItemValues is = ItemValues::of(readings[place]), was = from.of(readings[place]);
        const auto add = [&](Doubt::Kind kind) {
            const bool isNamed = !doubts.empty() && doubts.back().place == place;
            if (!isNamed && (recent[place] || kind == Doubt::Profit || !is.reading.isValid()))
                doubts.push_back({kind, place, recent[place], is.reading, sentences[kind].english.toString(),
                                  sentences[kind].serbian.toString()});
        };
        isDated = isDated && is.reading.isValid();
        if (!is.reading.isValid() || today < is.reading)
            add(Doubt::Date);
        if (!from.pass(is)) {
            add(Doubt::NoCounters);
            continue;
        }
        try {
            Row calculated = readings[place];
            OBRACUNAJ_JEDNU_STAVKU(was, calculated);
            const qint64 profit = calculated.hundredths(ZARA1_);
            if (isFirst && kindOf(is.kind) == ReadingKind::Play && (profit != 0 || is.profit != 0))
                add(Doubt::Start);
            else if (profit != is.profit && isDated)
                add(Doubt::Profit);
        } catch (const std::overflow_error&) { // a damaged counter
            break;
        }
        if (const auto kind = isFirst ? std::nullopt : doubtOfCounters(was, is, most))
            add(*kind);
        isFirst = false;
        if (!isBilled(is))
            continue;
        if (!hasMonth(is)) {
            if (!billed.reading.isValid() || hasMonth(billed)) // a firm that bills without months is told once
                add(Doubt::NoMonth);
        } else if (const int delay = delayOf(is); delay < soonest || latest < delay) {
            add(Doubt::Month);
        } else {
            soonest = std::max(soonest, delay - 30), latest = std::min(latest, delay + 30);
        }
        if (billed.reading.isValid() && isMistyped(is, billed))
            add(is.commission1 == 0 && is.commission2 == 0 ? Doubt::NoPercentages : Doubt::Percentages);
        billed = is;
    }
    std::ranges::stable_sort(doubts, {}, [](const Doubt& each) { return std::pair(each.kind, !each.isRecent); });
    return doubts;
}

} // namespace accounts
