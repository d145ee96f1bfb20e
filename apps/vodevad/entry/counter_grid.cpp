#include "apps/vodevad/entry/counter_grid.h"

#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/reading_checks.h"
#include "shared/accounts/steps/recalculation.h"

namespace entry {

using namespace accounts;
using namespace database;
using namespace windows;

namespace {

// -- one meter: its state at the reading before and at this one, and how far it came between them

constexpr double first = 10, second = 41.8, toPeriod = 15.9, profit = 73.6, marks = 89.8; // columns, in cells
constexpr double cellWide = 15.4, cellHigh = 0.95;

struct Meter {
    QString name;
    double column;
    Field state, period;
    const qint64* before;
    int decimals = 2;
};

// Ends where the numbers below it end.
void heading(Form& form, double row, double column, const QString& text, int colour = readableText)
{
    form.add(Label{.at = cells(row, column - 0.3, cellWide - 0.1, 1),
                   .text = text,
                   .font = u"8.Arial Bold"_s,
                   .colour = Colours{colour, windowGround},
                   .right = true});
}

Entry cell(double row, double column, const Value& value)
{
    return {.at = cells(row, column, cellWide, cellHigh),
            .value = value,
            .picture = value.decimals ? u"9999999999.99"_s : u"9999999999999"_s,
            .locked = true};
}

// Returns the field in which its state is typed.
Item addMeter(EntryWork& work, double row, const Meter& meter)
{
    Form& form = work.form;
    heading(form, row, meter.column, meter.name);
    form.add(cell(row + 1, meter.column,
                  {.kind = ValueKind::Number, .width = 17, .decimals = meter.decimals, .read = [meter] {
                       return text::numberText(*meter.before, meter.decimals);
                   }}));

    Entry state = cell(row + 2, meter.column, work.item[meter.state]);
    state.locked = work.oprotect;
    const auto warning = [&work, meter] {
        const tables::Row item = work.item.row();
        return PROVERA(item.text(OPIS_), *meter.before, item.scaled(meter.state, meter.decimals));
    };
    state.colour = [warning] { return warning().isEmpty() ? Colours{} : Colours{readableText, pink}; };
    state.changed = [&work, warning] {
        work.calculate();
        if (!warning().isEmpty())
            boxes::TON_GRESKE(); // who types without looking hears it
    };
    const Item typed = form.add(std::move(state));
    form.add(Label{.at = cells(row, meter.column + toPeriod, 22, 1),
                   .text = warning,
                   .font = u"8.Arial Bold"_s,
                   .colour = Colours{darkRed, windowGround}});

    heading(form, row + 1, meter.column + toPeriod, meter.name + u" PERIOD"_s);
    form.add(cell(row + 2, meter.column + toPeriod, work.item[meter.period]));
    return typed;
}

void addDates(EntryWork& work, double row)
{
    work.form.add(Label{.at = cells(row + 1, 1), .text = [&work] { return text::dateText(work.previous.reading); }});
    work.form.add(Label{.at = cells(row + 2, 1),
                        .text = [&work] { return text::dateText(work.item.row().date(DAT1_)); },
                        .colour = Colours{darkRed, windowGround}});
}

// -- the marks beside a profit: white while two profits agree

struct Mark {
    Field one, other;
    bool byRatio; // electronic and mechanical profits
    int colour;   // while they do not agree

    bool agree(const tables::Row& item, const EntryWork& work) const
    {
        if (byRatio && !work.isCompared && !hasMechanical({&item, 1}))
            return true; // nobody enters mechanical counters
        const qint64 oneProfit = item.hundredths(one), otherProfit = item.hundredths(other);
        return byRatio ? ME_ODNOS(work.odnos, otherProfit, oneProfit) : oneProfit == otherProfit;
    }
};

constexpr Mark boja_13{ZARA1_, ZARA3_, false, pink};
constexpr Mark boja_24{ZARA2_, ZARA4_, false, darkRed};
constexpr Mark boja_12{ZARA1_, ZARA2_, true, cyan};
constexpr Mark boja_34{ZARA3_, ZARA4_, true, grey};

// -- the pairs

struct PairOnForm {
    Pair pair;
    double row; // of the headings; below them the reading before, then this one
    const char *in, *out;
    bool payout;
    Mark marks[2];
};

constexpr PairOnForm pairs[] = {
    {ElectronicInOut, 7.9, "IN", "OUT", false, {boja_13, boja_12}},
    {ElectronicBetWin, 11, "BET", "WIN", true, {boja_13, boja_34}},
    {MechanicalInOut, 15.8, "IN", "OUT", false, {boja_24, boja_12}},
    {MechanicalBetWin, 18.9, "BET", "WIN", true, {boja_24, boja_34}},
};
static_assert(std::size(pairs) == counterPairs.size());

Item addPair(EntryWork& work, const PairOnForm& of)
{
    Form& form = work.form;
    const CounterPair& pair = counterPairs[of.pair];
    const ItemValues::States& before = work.previous.counters[of.pair];
    const QString in = QString::fromLatin1(of.in), out = QString::fromLatin1(of.out);
    addDates(work, of.row);
    const Item begin = addMeter(work, of.row, {in, first, pair.in, pair.inPeriod, &before.in, pair.decimals});
    addMeter(work, of.row, {out, second, pair.out, pair.outPeriod, &before.out, pair.decimals});

    heading(form, of.row + 1, profit, in + u'-' + out + u" PERIOD"_s, darkRed);
    Entry amount = cell(of.row + 2, profit, work.item[pair.profit]);
    if (!pair.decimals)
        amount.picture = u"9999999999999"_s;
    form.add(std::move(amount));
    for (int i = 0; i < 2; ++i)
        form.add(Label{.at = cells(of.row + 2, marks + 1.4 * i, 1.1, cellHigh),
                       .text = u" "_s,
                       .colour =
                           [&work, mark = of.marks[i]] {
                               return Colours{readableText, mark.agree(work.item.row(), work) ? white : mark.colour};
                           },
                       .hidden = [&work] { return work.lControl; }});
    if (of.payout)
        form.add(Label{.at = cells(of.row + 3, second + toPeriod, profit + cellWide - second - toPeriod - 0.4, 0.9),
                       .text =
                           [&work, payout = pair.payout] {
                               return u"WIN PERIOD : BET PERIOD = "_s
                                      + text::numberText(work.item.row().hundredths(payout), 2, 6) + u" %"_s;
                           },
                       .font = u"8.Helv"_s,
                       .colour = Colours{darkGreen, windowGround},
                       .right = true});
    return begin;
}

} // namespace

Item addCounterPairs(EntryWork& work)
{
    const auto box = [&](double row, const char* caption) {
        work.form.add(Frame{
            .at = cells(row, 0.4, 92.4, 7.6), .caption = QString::fromLatin1(caption), .font = u"10.Arial Bold"_s});
    };
    box(7.4, "ELECTRONIC");
    box(15.3, "MECHANIC");
    Item begin = 0;
    for (const PairOnForm& pair : pairs) {
        const Item in = addPair(work, pair);
        if (pair.pair == ElectronicInOut)
            begin = in;
    }
    return begin;
}

void addGameCounters(EntryWork& work)
{
    struct Block {
        double row;
        const char *name, *game, *mistery, *count;
        Field gameField, gamePeriod, misteryField, misteryPeriod, countField;
        const qint64 *gameBefore, *misteryBefore;
    };
    const ItemValues& before = work.previous;
    const Block blocks[] = {
        {23.2, "ELECTRONIC", "E.GAME", "E.MISTERY", "Number of mistery", GAME_, GAMED_, MISTERY_, MISD_, MIS_,
         &before.game, &before.mystery},
        {26.3, "MECHANIC", "M.GAME", "M.MISTERY", "Number of jackpot", GAME1_, GAME1D_, MISTERY1_, MIS1D_, MIS1_,
         &before.game1, &before.mystery1},
    };
    Form& form = work.form;
    for (const Block& of : blocks) {
        form.add(Label{.at = cells(of.row, 1, 12, 1), .text = QString::fromLatin1(of.name), .font = u"8.Arial Bold"_s});
        addDates(work, of.row);
        addMeter(work, of.row, {QString::fromLatin1(of.game), first, of.gameField, of.gamePeriod, of.gameBefore});
        addMeter(work, of.row,
                 {QString::fromLatin1(of.mistery), second, of.misteryField, of.misteryPeriod, of.misteryBefore});
        form.add(Label{.at = cells(of.row + 2, 74.7), .text = QString::fromLatin1(of.count)});
        form.add(Entry{.at = cells(of.row + 2, 87.7, 5, cellHigh),
                       .value = work.item[of.countField],
                       .picture = u"9999"_s,
                       .locked = work.oprotect});
    }
    form.add(Label{.at = cells(23.1, 57.7, 34.5, 0.9),
                   .text = u"Mechanic : Electronic = 1 : "_s + QString::number(work.odnos),
                   .colour = Colours{darkRed, windowGround},
                   .right = true});
}

} // namespace entry
