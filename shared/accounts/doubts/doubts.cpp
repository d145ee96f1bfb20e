#include "shared/accounts/doubts/doubts.h"

#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/operation_types.h"

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <utility>

namespace accounts {

using namespace database;
using tables::RecordNumber;
using tables::Row;
using ::text::dateText;

namespace {

constexpr size_t recentReadings = 3;

struct Text {
    QString english, serbian;
    Text operator+(const Text& more) const { return {english + more.english, serbian + more.serbian}; }
};

template <class... Values>
Text text(const QString& english, const QString& serbian, const Values&... values)
{
    return {english.arg(values...), serbian.arg(values...)};
}

QString amount(qint64 hundredths)
{
    return ::text::numberText(hundredths, 2);
}

QString counter(qint64 hundredths)
{
    const int decimals = hundredths % 100 == 0 ? 0 : 2;
    return ::text::numberText(::text::withDecimals(hundredths, 2, decimals), decimals);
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

qint64 profit(const Row& reading)
{
    return reading.hundredths(ZARA1_);
}

// Whether a bill should hold its profit: start and test readings are summed apart.
bool isBilled(const Row& reading)
{
    const ReadingKind kind = kindOf(reading.text(OPIS_));
    return (kind == ReadingKind::Play || kind == ReadingKind::ClearMemory) && profit(reading) != 0;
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
            entered.push_back(placeOf(reading).second);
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
        const bool isDated = values.reading.isValid();
        day_ = isDated ? dateText(values.reading) : QString();
        if (!isDated)
            add(Doubt::Date,
                text(u"A reading has no date: %1.;EDIT: type the date."_s,
                     u"Čitanje nema datum: %1.;EDIT: upišite datum."_s, inAndOut(statesOf(values))),
                Shown::Always); // until then the reading behind its day counts its profit once more
        else if (today_ < values.reading)
            add(Doubt::Date, text(u"This date is after today, %1.;EDIT: correct it.;"
                                  "If the computer's date is wrong, correct that."_s,
                                  u"Ovaj datum je posle današnjeg, %1.;EDIT: ispravite ga.;"
                                  "Ako je pogrešan datum računara, ispravite njega."_s,
                                  dateText(today_)));
        if (!from_.pass(values))
            return add(Doubt::NoCounters, {u"The counters are missing.;EDIT: type them. Or DELETE the reading."_s,
                                           u"Nedostaju brojači.;EDIT: upišite ih. Ili DELETE: obrišite čitanje."_s});
        if (values.isUnknown)
            addDamaged();
        if (calculateItem(before, values).isKnown) {
            lookAtProfit(values, before);
            lookAtCounters(values, before);
            lookAtCompany(values);
            lookAtMonth();
            lookAtPercentages();
        }
        last_ = Counted{place_, values, !before.reading.isValid()};
    }

    void addDamaged()
    {
        QStringList counters;
        for (const auto& [name, field] : {std::pair(u"IN"_s, ULAZ1_), {u"OUT"_s, IZLA1_}})
            if (!reading().number(field, 2))
                counters += name + u' ' + reading().text(field).trimmed();
        const QString which = counters.empty() ? QString() : u" ("_s + counters.join(u", ") + u')';
        add(Doubt::Damaged, text(u"A number is damaged%1.;EDIT: type it again. Then CALCULATION."_s,
                                 u"Broj je oštećen%1.;EDIT: upišite ga ponovo. Zatim CALCULATION."_s, which));
    }

    void lookAtProfit(const ItemValues& values, const ItemValues& before)
    {
        const qint64 old = profit(reading()), now = calculatedProfit(values, before);
        // Also when somebody pressed New twice, and the first one stayed empty.
        const bool isFirst =
            !before.reading.isValid()
            || (last_ && last_->isFirst && isBegun(last_->values) && last_->values.reading == values.reading);
        if (isFirst && kindOf(values.kind) == ReadingKind::Play && (old != 0 || now != 0)) {
            const QString counted = amount(now != 0 ? now : old), dayBefore = dateText(values.reading.addDays(-1));
            // Another one was the first when it was entered.
            const bool isLate =
                place_ + 1 < readings_.size() && placeOf(readings_[place_ + 1]).second < placeOf(reading()).second;
            add(Doubt::Start,
                text(u"The first reading counts from 0: a profit of %1."_s,
                     u"Prvo čitanje se računa od 0: zarada %1."_s, counted)
                    + (isLate ? Text{u";Wrong date or year: EDIT, correct it."_s,
                                     u";Pogrešan datum ili godina: EDIT, ispravite."_s}
                              : Text())
                    + text(u";Start counters: EDIT, Alt+A, ZERO.;"
                           "It began at 0 and earned this: NEW, EDIT, date %1, Alt+A, ZERO."_s,
                           u";Početni brojači: EDIT, Alt+A, ZERO.;"
                           "Počeo je od 0 i ovo zaradio: NEW, EDIT, datum %1, Alt+A, ZERO."_s,
                           dayBefore),
                now == old ? Shown::WhileRecent : Shown::Always); // else CALCULATION would bring that profit
        } else if (now != old) {
            add(Doubt::Profit,
                text(u"The profit %1 is old: the counters now give %2.;If they are right, press CALCULATION."_s,
                     u"Zarada %1 je stara: brojači sada daju %2.;Ako su tačni, pritisnite CALCULATION."_s, amount(old),
                     amount(now)),
                Shown::Always);
        }
    }

    qint64 calculatedProfit(const ItemValues& values, const ItemValues& before) const
    {
        const ItemResults results = calculateItem(before, values);
        if (results.pairs[ElectronicInOut].profit == profit(reading()))
            return profit(reading());
        Row calculated = reading();
        setResults(calculated, results); // what does not fit stays as it is
        return profit(calculated);
    }

    void lookAtCounters(const ItemValues& values, const ItemValues& before)
    {
        const ItemValues::States &was = statesOf(before), &is = statesOf(values);
        if (isLower(before, values))
            addLower(values, before);

        const ReadingKind kind = kindOf(values.kind);
        if (mayFall(kind) || !values.hasCounters()) {
            lookAtUnbilled(values, before);
            // A plain reading before the start counters is one with a wrong date.
            const bool isMisdated = last_ && last_->isFirst && kindOf(last_->values.kind) == ReadingKind::Play;
            if (!cleared_ && last_ && !isMisdated && (is.in < was.in || is.out < was.out))
                cleared_ = Cleared{place_, was, is};
            return;
        }
        if (cleared_ && kind != ReadingKind::Test) {
            // A young machine, or one that is cleared each month, soon gets there.
            const auto isHighAgain = [](qint64 before, qint64 cleared, qint64 now, qint64 most) {
                return cleared < before && now >= before && now - cleared > 3 * most;
            };
            const Cleared cleared = *std::exchange(cleared_, {});
            if (isHighAgain(cleared.was.in, cleared.is.in, is.in, most_.in)
                || isHighAgain(cleared.was.out, cleared.is.out, is.out, most_.out))
                return addHighAgain(values, cleared);
        }
        if (last_)
            most_ = {std::max(most_.in, is.in - was.in), std::max(most_.out, is.out - was.out)};
    }

    // A reading like the others that got ZERO by mistake. Another meter does not go on where the old one stood.
    void lookAtUnbilled(const ItemValues& values, const ItemValues& before)
    {
        const ItemValues::States &was = statesOf(before), &is = statesOf(values);
        if (kindOf(values.kind) != ReadingKind::Zero || !last_ || kindOf(last_->values.kind) != ReadingKind::Play
            || companyOf(readings_[last_->place]) != companyOf(reading()) || is.in <= was.in || is.out < was.out
            || is.in - was.in > 3 * most_.in)
            return;
        add(Doubt::Unbilled,
            text(
                u"ZERO bills nothing: %1 since %2 is on no bill.;If it is a reading like the others: EDIT, Alt+A, PLAY."_s,
                u"ZERO ne obračunava ništa: %1 od %2 nije ni u jednom računu.;Ako je to obično čitanje: EDIT, Alt+A, "
                "PLAY."_s,
                amount(is.in - was.in - is.out + was.out), dateText(before.reading)));
    }

    // A new reading is the last of its day. So what belongs between two of one day takes the place of the second, which
    // is entered anew before that: the doubt stays until both is done. Where another one of the day follows, that
    // counts what the second did.
    bool isLastOfDay(QDate day) const
    {
        for (size_t next = place_ + 1; next < readings_.size() && readings_[next].date(DAT1_) == day; ++next)
            if (!isBegun(ItemValues::countedOf(readings_[next])))
                return false;
        return true;
    }

    // Entered with the date of the reading that it belongs before.
    bool isClearedBehind(QDate day) const
    {
        return place_ + 1 < readings_.size() && readings_[place_ + 1].date(DAT1_) == day
               && mayFall(kindOf(readings_[place_ + 1].text(OPIS_)));
    }

    void addLower(const ItemValues& values, const ItemValues& before)
    {
        const ItemValues::States &was = statesOf(before), &is = statesOf(values);
        QStringList english, serbian;
        for (const auto& [name, then, now] : {std::tuple(u"IN"_s, was.in, is.in), {u"OUT"_s, was.out, is.out}}) {
            if (now >= then)
                continue;
            const Text lower =
                now == 0 ? text(u"%1 is missing (before: %2)"_s, u"%1 nedostaje (pre toga: %2)"_s, name, counter(then))
                         : text(u"%1 %2 is lower than before (%3)"_s, u"%1 %2 je niži nego pre (%3)"_s, name,
                                counter(now), counter(then));
            english += lower.english;
            serbian += lower.serbian;
        }
        const Text what{english.join(u", "_s) + u'.', serbian.join(u", "_s) + u'.'};
        const Text mistyped = text(u";Wrong counter or date: EDIT, correct it. Or the reading before, of %1."_s,
                                   u";Pogrešan brojač ili datum: EDIT, ispravite. Ili čitanje pre toga, od %1."_s,
                                   dateText(before.reading));
        const Text enterFirst = text(u" first NEW, EDIT, date %1, %2.;Then this one:"_s,
                                     u" prvo NEW, EDIT, datum %1, %2.;Zatim ovo:"_s, day_, inAndOut(is));
        const Text first = isLastOfDay(values.reading) ? enterFirst : Text();
        const QString dayBefore = dateText(values.reading.addDays(-1));
        Text helps;
        if (kindOf(values.kind) == ReadingKind::ClearMemory) {
            helps = Text{u";A cleared memory begins at 0:"_s, u";Nulirana memorija počinje od 0:"_s} + first
                    + Text{u" EDIT, IN and OUT 0."_s, u" EDIT, IN i OUT 0."_s};
        } else if (before.reading != values.reading && isClearedBehind(values.reading)) {
            const QString kind = readings_[place_ + 1].text(OPIS_).trimmed();
            helps = mistyped
                    + text(u";The %1 was before this reading: go to the %1 below it, EDIT, date %2."_s,
                           u";%1 je bio pre ovog čitanja: idite na %1 ispod njega, EDIT, datum %2."_s, kind, dayBefore);
        } else if (before.reading == values.reading) {
            helps = mistyped + Text{u";Memory cleared:"_s, u";Memorija nulirana:"_s} + first
                    + Text{u" EDIT, Alt+A, CMC, IN and OUT 0. Another meter: ZERO, and what it began with."_s,
                           u" EDIT, Alt+A, CMC, IN i OUT 0. Drugi brojač: ZERO, i od čega je počeo."_s};
        } else if ((is.in == 0 && is.out >= was.out) || (is.out == 0 && is.in >= was.in)) { // only one was left out
            const ItemValues::States began{is.in == 0 ? 0 : was.in, is.out == 0 ? 0 : was.out};
            helps = text(u";EDIT: type it.;Its meter is new and shows 0: NEW, EDIT, date %1, Alt+A, ZERO, %2."_s,
                         u";EDIT: upišite ga.;Taj brojač je nov i pokazuje 0: NEW, EDIT, datum %1, Alt+A, ZERO, %2."_s,
                         dayBefore, inAndOut(began));
        } else {
            helps = mistyped
                    + text(u";Memory cleared: NEW, EDIT, date %1, Alt+A, CMC.;"
                           "Another meter: the same, but ZERO, and the counters that it began with."_s,
                           u";Memorija nulirana: NEW, EDIT, datum %1, Alt+A, CMC.;"
                           "Drugi brojač: isto, ali ZERO, i brojači od kojih je počeo."_s,
                           dayBefore);
        }
        add(Doubt::Lower, what + helps, Shown::WhileOneIsRecent);
    }

    void addHighAgain(const ItemValues& values, const Cleared& of)
    {
        const Row& cleared = readings_[of.place];
        const QString kind = cleared.text(OPIS_).trimmed(), then = dateText(cleared.date(DAT1_)),
                      began = of.is == ItemValues::States() ? QString() : u", "_s + inAndOut(of.is);
        const bool isCleared =
            place_ + 1 < readings_.size() && mayFall(kindOf(readings_[place_ + 1].text(OPIS_))); // behind this one too
        const Text first =
            text(u"Cleared only after this reading: first NEW, EDIT, date %1, Alt+A, %2%3.;"_s,
                 u"Nulirano tek posle ovog čitanja: prvo NEW, EDIT, datum %1, Alt+A, %2%3.;"_s, day_, kind, began);
        add(Doubt::HighAgain,
            text(u"%1: as high again as before the %2 of %3.;Mistyped: EDIT, correct it.;"_s,
                 u"%1: opet kao pre %2 od %3.;Pogrešno otkucano: EDIT, ispravite ga.;"_s, inAndOut(statesOf(values)),
                 kind, then)
                + (isCleared ? Text() : first)
                + text(u"Then, or if it never was: DELETE the %1 above this reading."_s,
                       u"Zatim, ili ako nije ni bilo: DELETE, obrišite %1 iznad ovog čitanja."_s, kind),
            Shown::WhileOneIsRecent);
    }

    // After a transfer to the history the machine had left: what comes later belongs to the next company.
    void lookAtCompany(const ItemValues& values)
    {
        if (!last_ || profit(reading()) == 0)
            return;
        const Row& before = readings_[last_->place];
        const QString there = companyOf(before), here = companyOf(reading());
        const QDate left = before.date(DAT3_);
        if (there.isEmpty() || here.isEmpty() || there == here || (left.isValid() && left < values.reading))
            return;
        const QString then = dateText(last_->values.reading), was = inAndOut(statesOf(last_->values));
        const bool isOneDay = last_->values.reading == values.reading;
        Text pays;
        if (!isOneDay)
            pays =
                text(u"NEW, EDIT, date %1, Alt+A, ZERO, %2."_s, u"NEW, EDIT, datum %1, Alt+A, ZERO, %2."_s, then, was);
        else if (isLastOfDay(values.reading))
            pays = text(u"first NEW, EDIT, date %1, %2.;Then this one: EDIT, Alt+A, ZERO, %3."_s,
                        u"prvo NEW, EDIT, datum %1, %2.;Zatim ovo: EDIT, Alt+A, ZERO, %3."_s, day_,
                        inAndOut(statesOf(values)), was);
        else
            pays = text(u"EDIT, Alt+A, ZERO, %1."_s, u"EDIT, Alt+A, ZERO, %1."_s, was);
        add(Doubt::Company,
            text(u"%1 counts from %2, when the machine was at company %3.;%3 pays it: EDIT, Alt+B, choose it, Alt+M.;"
                 "%4 pays it: "_s,
                 u"%1 se računa od %2, kada je aparat bio u firmi %3.;Plaća %3: EDIT, Alt+B, izaberite je, Alt+M.;"
                 "Plaća %4: "_s,
                 amount(profit(reading())), then, there, here)
                + pays,
            Shown::WhileOneIsRecent);
    }

    int monthsToBill() const
    {
        const int apart = std::abs(reading().date(DAT1_).month() - int(reading().whole(MESEC_)));
        return std::min(apart, 12 - apart);
    }

    // Some firms bill without months, or did so for years.
    void lookAtMonth()
    {
        const bool hasMonth = reading().whole(MESEC_) != 0;
        hasMonths_ |= hasMonth;
        if (!isBilled(reading()))
            return;
        const auto isNextWithMonth = [&] {
            const auto next = std::ranges::find_if(readings_.subspan(place_ + 1), isBilled);
            return next != readings_.end() && next->whole(MESEC_) != 0;
        };
        if (!hasMonth && (hasMonths_ || (!hasBilled_ && isNextWithMonth())))
            add(Doubt::Month,
                text(u"The profit %1 has no billing month: no bill holds it.;EDIT: type the month, beside the date."_s,
                     u"Zarada %1 nema obračunski mesec: nije ni u jednom računu.;EDIT: upišite mesec, pored datuma."_s,
                     amount(profit(reading()))));
        // Who bills quarters does so each time.
        const bool isFar = hasMonth && monthsToBill() > 1;
        if (isFar && !wasFar_)
            add(Doubt::Month,
                text(u"The profit %1 is on the bill of month %2.;If that is wrong: EDIT, correct the month."_s,
                     u"Zarada %1 je u računu meseca %2.;Ako je to pogrešno: EDIT, ispravite mesec."_s,
                     amount(profit(reading())), QString::number(reading().whole(MESEC_))));
        wasFar_ = isFar;
        hasBilled_ = true;
    }

    void lookAtPercentages()
    {
        if (!isBilled(reading()) || hasPercentages(reading()))
            return;
        for (size_t place = place_; place-- > 0;) {
            const Row& before = readings_[place];
            if (companyOf(before) != companyOf(reading()) || (!isBilled(before) && !hasPercentages(before)))
                continue;
            if (hasPercentages(before))
                add(Doubt::Percentages,
                    text(
                        u"The profit %1 has no percentages. The reading before: %2 and %3.;EDIT, COMMISSION: type them."_s,
                        u"Zarada %1 nema procente. Čitanje pre ovog: %2 i %3.;EDIT, COMMISSION: upišite ih."_s,
                        amount(profit(reading())), amount(before.hundredths(PROC0_)),
                        amount(before.hundredths(PROC1_))));
            return;
        }
    }

    enum class Shown {
        WhileRecent,
        WhileOneIsRecent, // it or the reading that it is counted from, which may be the wrong one
        Always
    };

    void add(Doubt::Kind kind, const Text& text, Shown shown = Shown::WhileRecent)
    {
        const auto isRecent = [this](size_t place) {
            return place + recentReadings >= readings_.size() || placeOf(readings_[place]).second >= recentRecord_;
        };
        const QString day = day_.isEmpty() ? QString() : day_ + u": "_s;
        doubts_.push_back({kind, place_,
                           shown == Shown::Always || isRecent(place_)
                               || (shown == Shown::WhileOneIsRecent && last_ && isRecent(last_->place)),
                           day + text.english, day + text.serbian});
    }

    std::span<const Row> readings_;
    QDate today_;
    RecordNumber recentRecord_ = 0; // the latest ones in the table, whatever their dates
    std::vector<Doubt> doubts_;

    size_t place_ = 0;
    QString day_; // of the reading there
    CountedFrom from_;
    std::optional<Counted> last_; // what the next one is counted from
    std::optional<Cleared> cleared_;
    ItemValues::States most_; // that the counters ever went on between two readings
    bool hasMonths_ = false, hasBilled_ = false, wasFar_ = false;
};

} // namespace

std::vector<Doubt> doubtsOf(std::span<const Row> readings, QDate today)
{
    return Search(readings, today).run();
}

} // namespace accounts
