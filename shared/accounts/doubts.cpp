#include "shared/accounts/doubts.h"

#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/accounts/account_rules.h"
#include "shared/accounts/operation_types.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

namespace accounts {

using namespace database;
using tables::RecordNumber;
using tables::Row;
using text::dateText;

namespace {

constexpr size_t recentReadings = 3;

QString amount(qint64 hundredths)
{
    return text::numberText(hundredths, 2);
}

QString counter(qint64 hundredths)
{
    return text::numberText(hundredths, hundredths % 100 ? 2 : 0);
}

QString inAndOut(const ItemValues::States& states)
{
    return u"IN %1, OUT %2"_s.arg(counter(states.in), counter(states.out));
}

const ItemValues::States& statesOf(const ItemValues& reading)
{
    return reading.counters[ElectronicInOut];
}

QString companyOf(const Row& reading)
{
    return reading.text(VEZA_).trimmed();
}

// Whether a bill should hold its profit: start and test readings are summed apart.
bool isBilled(const Row& reading)
{
    const ReadingKind kind = kindOf(reading.text(OPIS_));
    return (kind == ReadingKind::Play || kind == ReadingKind::ClearMemory) && reading.hundredths(ZARA1_) != 0;
}

bool hasPercentages(const Row& reading)
{
    return reading.hundredths(PROC0_) != 0 || reading.hundredths(PROC1_) != 0;
}

class Search {
public:
    Search(std::span<const Row> readings, QDate today) : readings_(readings), today_(today)
    {
        std::vector<RecordNumber> entered;
        for (const Row& reading : readings)
            entered.push_back(reading.record());
        if (entered.size() > recentReadings) {
            const auto third = entered.end() - recentReadings;
            std::ranges::nth_element(entered, third);
            recentRecord_ = *third;
        }
    }

    std::vector<Doubt> run()
    {
        try {
            for (place_ = 0; place_ < readings_.size(); ++place_)
                look();
        } catch (const std::overflow_error&) { // a damaged counter, behind which nothing can be calculated
        }
        std::ranges::stable_sort(doubts_, {}, &Doubt::kind);
        return std::move(doubts_);
    }

private:
    struct Counted {
        size_t place;
        ItemValues values;
        ItemValues::States from; // its own reading before; from nothing, where there is none
        bool isFirst;
    };
    struct Cleared { // a clear memory or ZERO at which counters fell
        size_t place;
        ItemValues::States was, is;
    };

    const Row& reading() const { return readings_[place_]; }

    void look()
    {
        const ItemValues values = ItemValues::countedOf(reading()), before = from_.of(reading());
        lookAtDate(values);
        if (!from_.pass(values)) {
            add(Doubt::NoCounters, u"The counters are missing. EDIT: type them, or DELETE the reading."_s,
                u"Nema brojača. EDIT: upišite ih, ili DELETE: obrišite čitanje."_s);
            return;
        }
        if (values.reading.isValid()) {
            lookAtStart(values, before);
            lookAtCounters(values, before);
            lookAtCompany(values);
            lookAtBill();
            lookAtProfit(values, before);
        }
        last_ = Counted{place_, values, statesOf(before), !before.reading.isValid()};
    }

    void lookAtDate(const ItemValues& values)
    {
        if (!values.reading.isValid())
            add(Doubt::Date, u"This reading has no date (%1). EDIT: type it."_s.arg(inAndOut(statesOf(values))),
                u"Ovo čitanje nema datum (%1). EDIT: upišite ga."_s.arg(inAndOut(statesOf(values))));
        else if (today_ < values.reading)
            add(Doubt::Date,
                u"This date is after today, %1. EDIT: correct it. If the computer's date is wrong, correct that."_s.arg(
                    dateText(today_)),
                u"Ovaj datum je posle današnjeg, %1. EDIT: ispravite ga. Ako je pogrešan datum računara, ispravite njega."_s
                    .arg(dateText(today_)));
    }

    // Also when somebody pressed New twice, and the first one stayed empty.
    void lookAtStart(const ItemValues& values, const ItemValues& before)
    {
        const bool isFirst =
            !before.reading.isValid()
            || (last_ && last_->isFirst && isBegun(last_->values) && last_->values.reading == values.reading);
        if (isFirst && kindOf(values.kind) == ReadingKind::Play && reading().hundredths(ZARA1_) != 0) {
            const QString profit = amount(reading().hundredths(ZARA1_)), day = dateText(values.reading.addDays(-1));
            add(Doubt::Start,
                u"The first reading counts from 0: a profit of %1. For start counters: EDIT, Alt+A, ZERO. "
                "If the machine began at 0 and earned this: NEW, date %2, Alt+A, ZERO."_s.arg(profit, day),
                u"Prvo čitanje se računa od 0: zarada %1. Za početne brojače: EDIT, Alt+A, ZERO. "
                "Ako je aparat počeo od 0 i ovo zaradio: NEW, datum %2, Alt+A, ZERO."_s.arg(profit, day));
        }
    }

    void lookAtCounters(const ItemValues& values, const ItemValues& before)
    {
        const ItemValues::States &was = statesOf(before), &is = statesOf(values);
        if (isLower(before, values))
            addLower(values, before);

        const ReadingKind kind = kindOf(values.kind);
        if (mayFall(kind) || !values.hasCounters()) {
            // What came from 0 in one step may do so again.
            const bool isNatural = last_ && !last_->isFirst && last_->from == ItemValues::States();
            if (!cleared_ && last_ && !isNatural && (is.in < was.in || is.out < was.out))
                cleared_ = Cleared{place_, was, is};
        } else if (kind != ReadingKind::Test && cleared_) {
            const auto isHighAgain = [](qint64 before, qint64 cleared, qint64 now) {
                return cleared < before && now >= before;
            };
            if (isHighAgain(cleared_->was.in, cleared_->is.in, is.in)
                || isHighAgain(cleared_->was.out, cleared_->is.out, is.out))
                addHighAgain(values);
            cleared_.reset();
        }
    }

    void addLower(const ItemValues& values, const ItemValues& before)
    {
        const ItemValues::States &was = statesOf(before), &is = statesOf(values);
        QStringList english, serbian;
        for (const auto& [name, then, now] : {std::tuple(u"IN"_s, was.in, is.in), {u"OUT"_s, was.out, is.out}}) {
            if (now >= then)
                continue;
            english += now == 0 ? u"%1 is missing or 0 (before: %2)"_s.arg(name, counter(then))
                                : u"%1 %2 is lower than before (%3)"_s.arg(name, counter(now), counter(then));
            serbian += now == 0 ? u"%1 nije upisan ili je 0 (pre toga: %2)"_s.arg(name, counter(then))
                                : u"%1 %2 je manji nego pre (%3)"_s.arg(name, counter(now), counter(then));
        }
        const QString day = dateText(values.reading);
        QString helps, pomaze;
        if (kindOf(values.kind) != ReadingKind::ClearMemory) {
            helps = u"Mistyped: EDIT, correct it, or the reading before. "_s;
            pomaze = u"Pogrešno otkucano: EDIT, ispravite ga, ili čitanje pre njega. "_s;
        }
        if (before.reading < values.reading && kindOf(values.kind) != ReadingKind::ClearMemory) {
            const QString between = dateText(values.reading.addDays(-1));
            helps += u"Memory cleared: NEW, date %1, Alt+A, CMC. Another meter: the same with ZERO and the counters "
                     "that it began with. Then CALCULATION."_s.arg(between);
            pomaze +=
                u"Memorija nulirana: NEW, datum %1, Alt+A, CMC. Drugi brojač: isto sa ZERO i brojačima od kojih je "
                "počeo. Zatim CALCULATION."_s.arg(between);
        } else { // a new one would go behind it
            helps +=
                u"Memory cleared: EDIT, Alt+A, CMC, IN and OUT 0. Another meter: ZERO and the counters that it began "
                "with. "_s;
            pomaze +=
                u"Memorija nulirana: EDIT, Alt+A, CMC, IN i OUT 0. Drugi brojač: ZERO i brojači od kojih je počeo. "_s;
            const bool isLastOfDay =
                place_ + 1 == readings_.size() || readings_[place_ + 1].date(DAT1_) != values.reading;
            helps += isLastOfDay ? u"Then NEW, date %1, %2."_s.arg(day, inAndOut(is)) : u"Then CALCULATION."_s;
            pomaze += isLastOfDay ? u"Zatim NEW, datum %1, %2."_s.arg(day, inAndOut(is)) : u"Zatim CALCULATION."_s;
        }
        add(Doubt::Lower, english.join(u", "_s) + u". "_s + helps, serbian.join(u", "_s) + u". "_s + pomaze, true);
    }

    void addHighAgain(const ItemValues& values)
    {
        const Row& cleared = readings_[cleared_->place];
        const QString kind = cleared.text(OPIS_).trimmed(), then = dateText(cleared.date(DAT1_)),
                      day = dateText(values.reading),
                      counters = cleared_->is == ItemValues::States() ? QString() : u", "_s + inAndOut(cleared_->is);
        add(Doubt::HighAgain,
            u"%1 is as high again as before the %2 of %3, and counts anew. DELETE that %2. If it was after this reading: "
            "NEW, date %4, Alt+A, %2%5. Then CALCULATION."_s.arg(inAndOut(statesOf(values)), kind, then, day, counters),
            u"%1 je opet kao pre %2 od %3, i računa se još jednom. DELETE: obrišite taj %2. Ako je bio posle ovog "
            "čitanja: NEW, datum %4, Alt+A, %2%5. Zatim CALCULATION."_s.arg(inAndOut(statesOf(values)), kind, then, day,
                                                                            counters),
            true);
    }

    // After a transfer to the history the machine had left: what comes later belongs to the next company.
    void lookAtCompany(const ItemValues& values)
    {
        if (!last_ || reading().hundredths(ZARA1_) == 0)
            return;
        const Row& before = readings_[last_->place];
        const QString there = companyOf(before), here = companyOf(reading());
        const QDate left = before.date(DAT3_);
        if (there.isEmpty() || here.isEmpty() || there == here || (left.isValid() && left < values.reading))
            return;
        const QString profit = amount(reading().hundredths(ZARA1_)), then = dateText(last_->values.reading),
                      counters = inAndOut(statesOf(last_->values));
        add(Doubt::Company,
            u"%1 since %2, when the machine was at company %3. If %3 pays it: EDIT, Alt+B, choose it, Alt+M. "
            "If %4 pays it: NEW, date %2, Alt+A, ZERO, %5."_s.arg(profit, then, there, here, counters),
            u"%1 od %2, kada je aparat bio u firmi %3. Ako plaća %3: EDIT, Alt+B, izaberite je, Alt+M. "
            "Ako plaća %4: NEW, datum %2, Alt+A, ZERO, %5."_s.arg(profit, then, there, here, counters),
            true);
    }

    void lookAtBill()
    {
        if (!isBilled(reading()))
            return;
        const QString profit = amount(reading().hundredths(ZARA1_));
        const auto isNextWithMonth = [&] {
            const auto next = std::ranges::find_if(readings_.subspan(place_ + 1), isBilled);
            return next != readings_.end() && next->whole(MESEC_) != 0;
        };
        // Some firms bill without months, or did so for years.
        if (reading().whole(MESEC_) != 0)
            hasMonths_ = true;
        else if (hasMonths_ || (!hasBilled_ && isNextWithMonth()))
            add(Doubt::Month,
                u"The profit %1 has no billing month: no bill holds it. EDIT: type the month, beside the date."_s.arg(
                    profit),
                u"Zarada %1 nema obračunski mesec: nije ni u jednom računu. EDIT: upišite mesec, pored datuma."_s.arg(
                    profit));
        hasBilled_ = true;

        if (hasPercentages(reading()))
            return;
        for (size_t place = place_; place-- > 0;) {
            const Row& before = readings_[place];
            if (!isBilled(before) || companyOf(before) != companyOf(reading()))
                continue;
            if (hasPercentages(before)) {
                const QString had =
                    u"%1 % / %2 %"_s.arg(amount(before.hundredths(PROC0_)), amount(before.hundredths(PROC1_)));
                add(Doubt::Percentages,
                    u"The profit %1 has no percentages (before: %2). EDIT, COMMISSION: type them."_s.arg(profit, had),
                    u"Zarada %1 nema procente (pre toga: %2). EDIT, COMMISSION: upišite ih."_s.arg(profit, had));
            }
            return;
        }
    }

    void lookAtProfit(const ItemValues& values, const ItemValues& before)
    {
        const qint64 stored = reading().hundredths(ZARA1_);
        const ItemResults results = calculateItem(before, values);
        if (results.pairs[ElectronicInOut].profit == stored)
            return;
        Row calculated = reading();
        setResults(calculated, results); // what does not fit stays as it is
        const qint64 profit = calculated.hundredths(ZARA1_);
        if (profit != stored)
            add(Doubt::Profit,
                u"The profit %1 is not what the counters give now: %2. Press CALCULATION."_s.arg(amount(stored),
                                                                                                 amount(profit)),
                u"Zarada %1 nije ono što brojači sada daju: %2. Pritisnite CALCULATION."_s.arg(amount(stored),
                                                                                               amount(profit)));
    }

    // `isOfTwo`: the fault may as well be in the reading that it is counted from.
    void add(Doubt::Kind kind, const QString& english, const QString& serbian, bool isOfTwo = false)
    {
        const auto isRecent = [this](size_t place) {
            return place + recentReadings >= readings_.size() || readings_[place].record() >= recentRecord_;
        };
        const QString day = dateText(reading().date(DAT1_)) + u": "_s;
        doubts_.push_back({kind, place_,
                           kind == Doubt::Profit || isRecent(place_) || (isOfTwo && last_ && isRecent(last_->place)),
                           day + english, day + serbian});
    }

    std::span<const Row> readings_;
    QDate today_;
    RecordNumber recentRecord_ = 0; // the latest ones in the table, whatever their dates
    std::vector<Doubt> doubts_;

    size_t place_ = 0;
    CountedFrom from_;
    std::optional<Counted> last_; // what the next one is counted from
    std::optional<Cleared> cleared_;
    bool hasMonths_ = false, hasBilled_ = false;
};

} // namespace

std::vector<Doubt> doubtsOf(std::span<const Row> readings, QDate today)
{
    return Search(readings, today).run();
}

} // namespace accounts
