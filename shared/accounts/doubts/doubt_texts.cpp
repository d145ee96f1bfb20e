#include "shared/accounts/doubts/doubt_texts.h"

#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/operation_types.h"

#include <optional>

namespace accounts::doubts {

using ::text::dateText;

namespace {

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

QString inAndOut(const ItemValues& reading)
{
    const ItemValues::States& states = reading.counters[ElectronicInOut];
    return u"IN %1, OUT %2"_s.arg(counter(states.in), counter(states.out));
}

// What somebody types anew: a counter that he leaves out counts from 0 at the next reading.
Text countersOf(const ItemValues& reading)
{
    ItemValues others = reading;
    others.counters[ElectronicInOut] = {};
    const QString states = inAndOut(reading);
    return others.hasCounters() ? Text{states + u", and its other counters"_s, states + u", i ostali brojači"_s}
                                : Text{states, states};
}

Text zeroWith(const ItemValues& reading)
{
    return Text{u"ZERO, "_s, u"ZERO, "_s} + countersOf(reading) + Text{u"."_s, u"."_s};
}

// Clearing the memory leaves the mechanical counters as they are, so somebody has to type them there.
Text clearing(const Subject& of, const QString& kind, QDate day)
{
    const auto counts = [&](Pair pair) { return of.reading.counters[pair] != ItemValues::States(); };
    return text(u"Alt+A, %1, Alt+E, date %2"_s, u"Alt+A, %1, Alt+E, datum %2"_s, kind, dateText(day))
           + (counts(MechanicalInOut) || counts(MechanicalBetWin)
                  ? Text{u", and the mechanical counters."_s, u", i mehanički brojači."_s}
                  : Text{u"."_s, u"."_s});
}

// What went to the history is locked. Entered anew it becomes the last of its day. `operation`: the one that it should
// have.
Text correctIt(const ItemValues& reading, bool isFollowedThatDay, QStringView operation = {})
{
    const bool isEmpty = operation == u"PLAY" && !reading.hasCounters();
    const Text change = operation.isEmpty()
                            ? Text()
                            : text(u", Alt+A, %1"_s, u", Alt+A, %1"_s, operation.toString())
                                  + (isEmpty ? Text{u", and its counters"_s, u", i njegovi brojači"_s} : Text());
    if (!reading.history.isValid())
        return operation.isEmpty() ? Text{u"EDIT, correct it."_s, u"EDIT, ispravite."_s}
                                   : Text{u"EDIT"_s, u"EDIT"_s} + change + Text{u"."_s, u"."_s};
    return text(u"Write it down, DELETE it and enter it anew: NEW, EDIT, date %1, company %2"_s,
                u"Prepišite ga, DELETE, pa ga unesite ponovo: NEW, EDIT, datum %1, firma %2"_s,
                dateText(reading.reading.addDays(isFollowedThatDay ? -1 : 0)), reading.company.trimmed())
           + change + Text{u"."_s, u"."_s};
}

Text correctDate(const ItemValues& reading)
{
    return reading.history.isValid()
               ? text(u"Write it down, DELETE it and enter it anew: NEW, EDIT, its right date, company %1."_s,
                      u"Prepišite ga, DELETE, pa ga unesite ponovo: NEW, EDIT, pravi datum, firma %1."_s,
                      reading.company.trimmed())
               : correctIt(reading, false);
}

Text wrongDate(const ItemValues& reading)
{
    return Text{u";Wrong date: "_s, u";Pogrešan datum: "_s} + correctDate(reading);
}

const Text anothers{u" Another machine's: DELETE it, and enter it there."_s,
                    u" Drugog aparata: DELETE, pa ga unesite tamo."_s};

Text likeTheOthers(const Subject& of)
{
    return text(u";No %1, but a reading like the others: "_s, u";Nije %1, nego obično čitanje: "_s,
                of.reading.kind.trimmed())
           + correctIt(of.reading, of.isFollowedThatDay, u"PLAY");
}

Text lastOneMissing(const Subject& of)
{
    if (of.lastRead.isValid())
        return text(
            u";The last reading before the machine left is missing: NEW, EDIT, date %1, company %2, and its counters."_s,
            u";Nedostaje poslednje čitanje pre odlaska aparata: NEW, EDIT, datum %1, firma %2, i njegovi brojači."_s,
            dateText(of.lastRead), of.before.company.trimmed());
    return text(u";The last reading before it is missing: NEW, EDIT, date %1, and its counters."_s,
                u";Nedostaje poslednje čitanje pre njega: NEW, EDIT, datum %1, i njegovi brojači."_s,
                dateText(of.reading.reading.addDays(-1)));
}

Text mistyped(const Subject& of)
{
    const bool isOneDay = of.before.reading == of.reading.reading;
    const bool isSame = of.before.counters[ElectronicInOut] == of.reading.counters[ElectronicInOut];
    const Text mistyped = Text{u"Mistyped: "_s, u"Pogrešno otkucano: "_s} + correctIt(of.reading, of.isFollowedThatDay);
    // Whoever has a paper of that day would type it over, and leave the clearing.
    const Text ways =
        of.isClearedThatDay
            ? Text{u";Another machine's: DELETE it, and the clearing below it unless that is this machine's, and enter them there. "_s,
                   u";Drugog aparata: DELETE, i nuliranje ispod njega ako nije ovog aparata, pa ih unesite tamo. "_s}
                  + mistyped
            : Text{u";"_s, u";"_s} + mistyped + anothers;
    const Text twice = isSame     ? Text{u" Entered twice: DELETE it."_s, u" Uneto dvaput: DELETE, obrišite."_s}
                       : isOneDay ? Text{u" Entered twice: DELETE the wrong one of the two."_s,
                                         u" Uneto dvaput: DELETE, obrišite pogrešno od ta dva."_s}
                                  : Text();
    return ways + twice
           + text(u" Or the reading before, of %1"_s, u" Ili čitanje pre toga, od %1"_s, dateText(of.before.reading))
           + (of.before.history.isValid() ? Text{u": "_s, u": "_s} + correctIt(of.before, isOneDay)
                                          : Text{u"."_s, u"."_s});
}

// A new reading is the last of its day. Between two of one day, the second one takes the place of what is missing, and
// is entered anew before that: the doubt stays until both is done.
Text between(const Subject& of, const Text& missing)
{
    const QString day = dateText(of.reading.reading);
    if (of.before.reading < of.reading.reading)
        return text(u" NEW, EDIT, date %1, Alt+A, "_s, u" NEW, EDIT, datum %1, Alt+A, "_s, dateText(of.before.reading))
               + missing;
    const Text first = text(u" first NEW, EDIT, date %1, "_s, u" prvo NEW, EDIT, datum %1, "_s, day)
                       + countersOf(of.reading) + Text{u".;Then this one:"_s, u".;Zatim ovo:"_s};
    return (of.isFollowedThatDay ? Text() : first) + Text{u" EDIT, Alt+A, "_s, u" EDIT, Alt+A, "_s} + missing;
}

const Text zeroThatBegan{u"ZERO, and the counters that it began with, or 0."_s,
                         u"ZERO, i brojači od kojih je počeo, ili 0."_s};

// What a meter showed before it went over its last digit, counted from there: 9999000 is -1000.
std::optional<ItemValues> rolledOver(const Subject& of)
{
    ItemValues began = of.before;
    bool isAny = false;
    for (qint64 ItemValues::States::*counter : {&ItemValues::States::in, &ItemValues::States::out}) {
        qint64& was = began.counters[ElectronicInOut].*counter;
        const qint64 is = of.reading.counters[ElectronicInOut].*counter;
        constexpr qint64 longest = 10'000'000'000'000'000; // what a counter's field holds, unless it is damaged
        qint64 end = 10'000'000;                           // hundredths
        while (end <= was && end < longest)
            end *= 10;
        if (is < was && (was - is < end / 4 || was >= end))
            return {};
        if (is < was)
            was -= end, isAny = true;
    }
    return isAny ? std::optional(began) : std::nullopt;
}

Text anotherMeter(const Subject& of)
{
    Text ways;
    if (const std::optional<ItemValues> began = rolledOver(of))
        ways = Text{u";It went over its last digit:"_s, u";Prešao je preko poslednje cifre:"_s}
               + between(of, zeroWith(*began));
    const Text again = of.misdated.empty() ? Text() : Text{u" once more"_s, u" još jednom"_s};
    ways = ways + Text{u";Memory cleared"_s, u";Memorija nulirana"_s} + again;
    if (of.before.reading == of.reading.reading)
        return ways + Text{u", or another meter:"_s, u", ili drugi brojač:"_s} + between(of, zeroThatBegan);
    return ways
           + Text{u", and the last reading before that is here: NEW, EDIT, "_s,
                  u", a poslednje čitanje pre toga je ovde: NEW, EDIT, "_s}
           + clearing(of, u"CMC"_s, of.before.reading)
           + Text{u";Another meter, and the old one's last reading is here:"_s,
                  u";Drugi brojač, a poslednje čitanje starog je ovde:"_s}
           + between(of, {u"ZERO, and the counters that it began with."_s, u"ZERO, i brojači od kojih je počeo."_s});
}

// Entered anew it is the last of its day. Whose papers have a clear memory of the day that it has now reads on.
Text clearedThen(const Subject& of, bool isNextCompanys = false)
{
    Text ways;
    for (const auto& [reset, day, isLikely] : of.misdated) {
        const QString kind = reset.kind.trimmed();
        ways = ways
               + (day == reset.reading ? text(u";%1 not before, but after the reading of %2"_s,
                                              u";%1 nije bio pre, nego posle čitanja od %2"_s, kind, dateText(day))
                                       : text(u";%1 not on %2, but after the reading of %3"_s,
                                              u";%1 nije bio %2, nego posle čitanja od %3"_s, kind,
                                              dateText(reset.reading), dateText(day)))
               + Text{u": DELETE it, then NEW, EDIT, "_s, u": DELETE, obrišite ga, zatim NEW, EDIT, "_s}
               + (reset.history.isValid() ? text(u"company %1, "_s, u"firma %1, "_s, reset.company.trimmed()) : Text())
               + (kindOf(kind) == ReadingKind::ClearMemory
                      ? clearing(of, kind, day)
                      : text(u"date %1, Alt+A, %2, "_s, u"datum %1, Alt+A, %2, "_s, dateText(day), kind)
                            + (isNextCompanys ? Text{u"and the counters that it began with there."_s,
                                                     u"i brojači od kojih je tamo počeo."_s}
                                              : countersOf(reset) + Text{u"."_s, u"."_s}));
    }
    return ways;
}

// The counters began anew before this reading.
Text beganAnew(const Subject& of)
{
    const bool isMisdated = !of.misdated.empty() && of.misdated.front().isLikely;
    return isMisdated ? clearedThen(of) + anotherMeter(of) : anotherMeter(of) + clearedThen(of);
}

} // namespace

bool beginsAnew(const ItemValues& reading)
{
    return mayFall(kindOf(reading.kind)) || reading.counters[ElectronicInOut] == ItemValues::States();
}

bool isSameContract(const ItemValues& one, const ItemValues& other)
{
    return one.commission1 == other.commission1 && one.commission2 == other.commission2;
}

bool isOtherCompany(const Subject& of)
{
    const QString there = of.before.company.trimmed(), here = of.reading.company.trimmed();
    return !there.isEmpty() && !here.isEmpty() && there != here;
}

Text dateMissing(const Subject& of)
{
    return text(u"A reading has no date: %1.;EDIT: type the date."_s, u"Čitanje nema datum: %1.;EDIT: upišite datum."_s,
                inAndOut(of.reading));
}

Text dateAfterToday(const Subject& of, QDate today)
{
    return text(u"This date is after today, %1.;"_s, u"Ovaj datum je posle današnjeg, %1.;"_s, dateText(today))
           + correctDate(of.reading)
           + Text{u";If the computer's date is wrong, correct that."_s,
                  u";Ako je pogrešan datum računara, ispravite njega."_s};
}

Text damaged(const Subject& of, const QString& in, const QString& out)
{
    return text(u"A number is damaged (IN %1, OUT %2).;"_s, u"Broj je oštećen (IN %1, OUT %2).;"_s, in, out)
           + correctIt(of.reading, of.isFollowedThatDay) + Text{u" Then CALCULATION."_s, u" Zatim CALCULATION."_s};
}

Text countersMissing(const Subject& of)
{
    const Text zeros = of.before.hasCounters()
                           ? Text{u"Memory cleared: EDIT, "_s, u"Memorija nulirana: EDIT, "_s}
                                 + clearing(of, u"CMC"_s, of.reading.reading)
                           : Text{u"They are 0: EDIT, Alt+A, PLAY."_s, u"Na nuli su: EDIT, Alt+A, PLAY."_s};
    const auto anew = [&](const Text& what) {
        return text(u"DELETE it, then NEW, EDIT, date %1, company %2, "_s,
                    u"DELETE, obrišite ga, zatim NEW, EDIT, datum %1, firma %2, "_s, dateText(of.reading.reading),
                    of.reading.company.trimmed())
               + what;
    };
    return Text{u"The counters are missing.;"_s, u"Nedostaju brojači.;"_s}
           + (of.reading.history.isValid()
                  ? Text{u"Never read: DELETE it.;Read: "_s, u"Nije očitano: DELETE, obrišite ga.;Očitano: "_s}
                        + anew(
                            {u"and its counters. Within one company the present place is billed for it.;Memory cleared: "_s,
                             u"i njegovi brojači. Unutar jedne firme računa se sadašnjem mestu.;Memorija nulirana: "_s})
                        + anew({u"Alt+A, CMC."_s, u"Alt+A, CMC."_s})
                  : zeros
                        + Text{u";Read: EDIT, type them.;Never read: DELETE it."_s,
                               u";Očitano: EDIT, upišite ih.;Nije očitano: DELETE, obrišite ga."_s});
}

Text firstCountsFromZero(const Subject& of, qint64 profit)
{
    return text(u"The first reading counts from 0: a profit of %1.;Wrong date or year: EDIT, correct it.;"
                "Start counters: EDIT, Alt+A, ZERO.;"
                "Else NEW, EDIT, Alt+A, ZERO, date %2, and the counters that it began with, or 0."_s,
                u"Prvo čitanje se računa od 0: zarada %1.;Pogrešan datum ili godina: EDIT, ispravite.;"
                "Početni brojači: EDIT, Alt+A, ZERO.;"
                "Inače NEW, EDIT, Alt+A, ZERO, datum %2, i brojači od kojih je počeo, ili 0."_s,
                amount(profit), dateText(of.reading.reading.addDays(-1)));
}

// CALCULATION would bring what an earlier bill has again, where somebody has deleted the wrong reading.
Text countedFromOther(const Subject& of, qint64 now, const ItemValues& gone)
{
    const QDate day = gone.reading;
    const Text old =
        text(u"The profit %1 is old: what it counts from, of %2, was deleted or changed. Now it would be %3."_s,
             u"Zarada %1 je stara: ono od čega se računa, od %2, obrisano je ili promenjeno. Sada bi bila %3."_s,
             amount(of.reading.profit), dateText(day), amount(now));
    const Text zero =
        text(u"NEW, EDIT, date %1, Alt+A, "_s, u"NEW, EDIT, datum %1, Alt+A, "_s, dateText(day)) + zeroWith(gone);
    const Text reading =
        text(u"NEW, EDIT, date %1, and its counters."_s, u"NEW, EDIT, datum %1, i njegovi brojači."_s, dateText(day));
    const Text again = gone.kind == u"CMC"    ? Text{u"NEW, EDIT, "_s, u"NEW, EDIT, "_s} + clearing(of, gone.kind, day)
                       : gone.kind == u"ZERO" ? zero
                                              : reading;
    return old + Text{u";By mistake: "_s, u";Greškom: "_s} + again
           + Text{u";Else press CALCULATION."_s, u";Inače pritisnite CALCULATION."_s};
}

Text oldProfit(const Subject& of, qint64 now)
{
    const Text old = text(u"The profit %1 is old: the counters now give %2.;If they and the dates are right"_s,
                          u"Zarada %1 je stara: brojači sada daju %2.;Ako su oni i datumi tačni"_s,
                          amount(of.reading.profit), amount(now));
    const Text press{u", press CALCULATION."_s, u", pritisnite CALCULATION."_s};
    if (!of.before.reading.isValid())
        return old + press;
    // Behind a clear memory with a mistyped month CALCULATION would bill all that the machine has ever counted.
    const QString kind = of.before.kind.trimmed();
    if (mayFall(kindOf(kind)))
        return old
               + text(u", and %1 was on %2 with %3"_s, u", a %1 je bio %2 sa %3"_s, kind, dateText(of.before.reading),
                      inAndOut(of.before))
               + press
               + text(u";Else first correct that %1: EDIT. Or DELETE it, if there was none."_s,
                      u";Inače prvo ispravite taj %1: EDIT. Ili ga obrišite, ako ga nije bilo: DELETE."_s, kind)
               + Text{u" Or this reading: "_s, u" Ili ovo čitanje: "_s} + correctIt(of.reading, of.isFollowedThatDay);
    // Who has corrected the wrong reading finds the next one right: CALCULATION would move its money to another bill.
    return old
           + text(u", and so are %1 of %2"_s, u", kao i %1 od %2"_s, inAndOut(of.before), dateText(of.before.reading))
           + press
           + text(u" Else first mark that of %1: "_s, u" Inače prvo označite ono od %1: "_s,
                  dateText(of.before.reading))
           + correctIt(of.before, of.before.reading == of.reading.reading) + Text{u" Or this one: "_s, u" Ili ovo: "_s}
           + correctIt(of.reading, of.isFollowedThatDay)
           + Text{u" Another machine's, this one or that: DELETE it, and enter it there."_s,
                  u" Drugog aparata, ovo ili ono: DELETE, pa ga unesite tamo."_s}
           + (of.before.reading.daysTo(of.reading.reading) > 45 // more than a month
                  ? Text{u";One between them was deleted by mistake: NEW, EDIT, its date and counters."_s,
                         u";Jedno između njih je greškom obrisano: NEW, EDIT, njegov datum i brojači."_s}
                  : Text());
}

Text lower(const Subject& of)
{
    return text(u"%1: lower than before (%2)."_s, u"%1: niže nego pre (%2)."_s, inAndOut(of.reading),
                inAndOut(of.before))
           + mistyped(of) + beganAnew(of);
}

Text notCleared(const Subject& of)
{
    return text(u"%1: a cleared memory begins at 0.;Mistyped: "_s,
                u"%1: nulirana memorija počinje od 0.;Pogrešno otkucano: "_s, inAndOut(of.reading))
           + correctIt(of.reading, of.isFollowedThatDay)
           + Text{u";Counters of another board: "_s, u";Brojači druge ploče: "_s}
           + correctIt(of.reading, of.isFollowedThatDay, u"ZERO") + likeTheOthers(of)
           + text(
               u" And each clearing that is missing now, after %1 or after this reading: NEW, EDIT, Alt+A, %2, Alt+E, its date."_s,
               u" I svako nuliranje koje sada nedostaje, posle %1 ili posle ovog čitanja: NEW, EDIT, Alt+A, %2, Alt+E, njegov datum."_s,
               dateText(of.before.reading), of.reading.kind.trimmed());
}

Text clearsNothing(const Subject& of, bool isReadThen)
{
    const QString kind = of.reading.kind.trimmed();
    const Text twice = text(u";Entered twice: DELETE this %1."_s, u";Uneto dvaput: DELETE, obrišite ovaj %1."_s, kind);
    const Text later = isReadThen
                           ? Text{u";Cleared after the reading below it: DELETE it, then NEW, EDIT, "_s,
                                  u";Nulirano posle čitanja ispod njega: DELETE, obrišite ga, zatim NEW, EDIT, "_s}
                                 + clearing(of, kind, of.reading.reading)
                           : Text();
    const bool isOneDay = of.before.reading == of.reading.reading;
    const Text missing = later + (isReadThen && isOneDay ? Text() : lastOneMissing(of));
    return text(u"%1 clears nothing: the memory was cleared on %2 already."_s,
                u"%1 ne nulira ništa: memorija je već nulirana %2."_s, kind, dateText(of.before.reading))
           + wrongDate(of.reading) + text(u" Or that of %1."_s, u" Ili onaj od %1."_s, dateText(of.before.reading))
           + (isOneDay ? twice + missing : (isReadThen ? Text() : likeTheOthers(of)) + missing + twice);
}

Text clearedUnread(const Subject& of)
{
    return text(u"%1 erased what was played since %2: that is on no bill."_s,
                u"%1 je obrisao igru od %2: ona nije ni u jednom računu."_s, of.reading.kind.trimmed(),
                dateText(of.before.reading))
           + (of.lastRead.isValid() ? lastOneMissing(of) : likeTheOthers(of) + lastOneMissing(of))
           + wrongDate(of.reading)
           + Text{u";Another machine's: DELETE it, and enter it there. There was none: DELETE it."_s,
                  u";Drugog aparata: DELETE, pa ga unesite tamo. Nije ga bilo: DELETE, obrišite."_s};
}

Text startMistyped(const Subject& of)
{
    return text(u"%1 with %2: one of them was left out or mistyped.;"_s,
                u"%1 sa %2: jedan od njih nedostaje ili je pogrešno otkucan.;"_s, of.reading.kind.trimmed(),
                inAndOut(of.reading))
           + correctIt(of.reading, of.isFollowedThatDay);
}

Text beforeTheFirst(const Subject& of)
{
    return text(u"%1 stands before the machine's first counters."_s, u"%1 stoji pre prvih brojača aparata."_s,
                of.reading.kind.trimmed())
           + wrongDate(of.reading) + Text{u";There was none: DELETE it."_s, u";Nije ga bilo: DELETE, obrišite."_s};
}

Text leftOtherwise(const Subject& of)
{
    return text(u"%1 with %2, but the machine left with %3."_s, u"%1 sa %2, a aparat je otišao sa %3."_s,
                of.reading.kind.trimmed(), inAndOut(of.reading), inAndOut(of.before))
           + mistyped(of) + clearedThen(of);
}

Text outOfProportion(const Subject& of)
{
    const QString kind = of.before.kind.trimmed();
    const Text what = text(u"%1 after %2: that is not like this machine."_s,
                           u"%1 posle %2: to ne liči na ovaj aparat."_s, inAndOut(of.reading), inAndOut(of.before))
                      + mistyped(of);
    if (!of.before.reading.isValid() || !beginsAnew(of.before))
        return what + beganAnew(of);
    return what
           + (of.isBeforeUnread ? text(u";Never cleared, but read: on the %1 above "_s,
                                       u";Nije nulirano, nego očitano: na %1 iznad "_s, kind)
                                      + correctIt(of.before, false, u"PLAY")
                                : text(u";Never cleared: DELETE the %1 above."_s,
                                       u";Nije nulirano: DELETE, obrišite %1 iznad."_s, kind))
           + Text{u";Another board: EDIT that, Alt+A, ZERO, and the counters that it began with."_s,
                  u";Druga ploča: EDIT na njemu, Alt+A, ZERO, i njeni početni brojači."_s}
           + clearedThen(of);
}

Text unbilled(const Subject& of)
{
    const ItemValues::States &was = of.before.counters[ElectronicInOut], &is = of.reading.counters[ElectronicInOut];
    const QString there = of.before.company.trimmed(), day = dateText(of.reading.reading.addDays(-1));
    return text(u"%1 bills nothing: %2 since %3 is on no bill."_s,
                u"%1 ne obračunava ništa: %2 od %3 nije ni u jednom računu."_s, of.reading.kind.trimmed(),
                amount(is.in - was.in - is.out + was.out), dateText(of.before.reading))
           + (there == of.reading.company.trimmed()
                  ? likeTheOthers(of) + lastOneMissing(of)
                        + (of.before.history.isValid() && !of.lastRead.isValid()
                               ? Text{u" The present place is billed for it."_s, u" Računa se sadašnjem mestu."_s}
                               : Text())
                  : text(
                        u";%1 owes it: NEW, EDIT, date %2, and its counters, Alt+B, choose %1, Alt+M.;%3 owes it: "_s,
                        u";Duguje %1: NEW, EDIT, datum %2, i njegovi brojači, Alt+B, izaberite %1, Alt+M.;Duguje %3: "_s,
                        there, day, of.reading.company.trimmed())
                        + correctIt(of.reading, of.isFollowedThatDay, u"PLAY"));
}

Text billedHere(const Subject& of)
{
    return text(u"%1 since %2 is billed to the next place, though the machine left the former one on %3."_s,
                u"%1 od %2 se računa sledećem mestu, a aparat je sa prethodnog otišao %3."_s, amount(of.reading.profit),
                dateText(of.before.reading), dateText(of.before.history))
           + lastOneMissing(of);
}

// A card that changes its object takes all readings with it that are not in the history.
const Text untransferred{
    u";If Transfer in history was forgotten, its old object loses its bills: Unit register, Alt+H tells what to do."_s,
    u";Ako je zaboravljen Transfer in history, stari objekat gubi svoje račune: registar aparata, Alt+H kaže šta treba."_s};

// What went to the history is locked.
Text paidBy(const Subject& of, const QString& company)
{
    ItemValues theirs = of.reading;
    theirs.company = company;
    return theirs.history.isValid() ? correctIt(theirs, of.isFollowedThatDay)
                                    : Text{u"EDIT, Alt+B, choose it, Alt+M."_s, u"EDIT, Alt+B, izaberite je, Alt+M."_s};
}

Text otherCompany(const Subject& of, bool isTakenAway)
{
    const QString there = of.before.company.trimmed(), here = of.reading.company.trimmed();
    return text(u"%1 counts from %2, when the machine was at company %3.;%3 pays it: "_s,
                u"%1 se računa od %2, kada je aparat bio u firmi %3.;Plaća %3: "_s, amount(of.reading.profit),
                dateText(of.before.reading), there)
           + paidBy(of, there)
           + (isTakenAway ? text(u";It never moved: DELETE the %1 of %2."_s,
                                 u";Nije bio premešten: DELETE, obrišite %1 od %2."_s, of.before.kind.trimmed(),
                                 dateText(of.before.reading))
                                + clearedThen(of, isTakenAway)
                          : (of.before.history.isValid() ? Text() : untransferred)
                                + text(u";%1 pays it: for %1, not %2,"_s, u";Plaća %1: za %1, ne %2,"_s, here, there)
                                + between(of, zeroWith(of.before))
                                + Text{u" Another board: the counters that it began with."_s,
                                       u" Druga ploča: njeni početni brojači."_s});
}

Text aYearEarly(const Subject& of)
{
    return Text{u"Is the year right? Else this reading is on no bill of this year.;"_s,
                u"Da li je godina tačna? Inače ovo čitanje nije ni u jednom računu ove godine.;"_s}
           + (of.isFollowedThatDay ? Text{u"First that of the CMC or ZERO of that day, then this: "_s,
                                          u"Prvo od CMC ili ZERO tog dana, pa ovo: "_s}
                                   : Text())
           + correctDate(of.reading);
}

Text month(const Subject& of)
{
    return text(
               u"The profit %1 has the billing month %2, beside the date.;If the month or the date is wrong, here or in another reading: "_s,
               u"Zarada %1 ima obračunski mesec %2, pored datuma.;Ako je pogrešan mesec ili datum, ovde ili u drugom čitanju: "_s,
               amount(of.reading.profit), QString::number(of.reading.billingMonth))
           + correctIt(of.reading, of.isFollowedThatDay);
}

Text tooSoon(const Subject& of)
{
    return text(u"Is the date right? %1 since %2 is far more than on other days."_s,
                u"Da li je datum tačan? %1 od %2 je mnogo više nego drugih dana."_s, amount(of.reading.profit),
                dateText(of.before.reading))
           + mistyped(of) + clearedThen(of);
}

Text percentages(const Subject& of, const ItemValues& usual, const QString& former)
{
    const Text what =
        text(u"The percentages are %1 and %2, but %3 and %4 on %5."_s, u"Procenti su %1 i %2, a %3 i %4 dana %5."_s,
             amount(of.reading.commission1), amount(of.reading.commission2), amount(usual.commission1),
             amount(usual.commission2), dateText(usual.reading));
    // They are typed last, so a reading without them may have been left before. Once it has them, nothing tells.
    const bool isNone = of.reading.commission1 == 0 && of.reading.commission2 == 0;
    const Text halfTyped = text(u";Left half typed: EDIT, and first its counters, now %1."_s,
                                u";Uneto dopola: EDIT, i prvo brojači, sada %1."_s, inAndOut(of.reading));
    return what + (isNone ? halfTyped : Text())
           + (former.isEmpty() || isNone ? Text()
                                         : text(u";Read before it left company %1, which pays it: "_s,
                                                u";Očitano pre odlaska iz firme %1, koja to plaća: "_s, former)
                                               + paidBy(of, former))
           + Text{u";If that is wrong, here or there, COMMISSION: "_s,
                  u";Ako je to pogrešno, ovde ili tamo, COMMISSION: "_s}
           + correctIt(of.reading, of.isFollowedThatDay) + anothers;
}

} // namespace accounts::doubts
