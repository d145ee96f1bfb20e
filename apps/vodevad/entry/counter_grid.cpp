#include "apps/vodevad/entry/counter_grid.h"

#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"

namespace entry {

using namespace accounts;
using namespace database;
using namespace windows;

namespace {

// -- one meter: its state at the reading before and at this one, and how far it came between them

constexpr double first = 10, second = 41.8, toPeriod = 15.9, profit = 73.6, marks = 89.8; // columns, in cells
constexpr double cellWide = 15.4, cellHigh = 0.95;

struct Headings { // where they begin: over the state, and in two lines over the period
    double state, period, below;
};

struct Meter {
    QString name;
    double column;
    Headings headings;
    Field state, period;
    const qint64* before;
    int decimals = 2;
};

// What stands beside a counter that is lower than at the reading before, in two lines; mostly nothing. Both values are
// in units of their last decimal.
QString PROVERA(qint64 previous, qint64 typed, int decimals)
{
    return typed < previous ? u"Manji od %1;Lower than %1"_s.arg(text::numberText(previous, decimals)) : QString();
}

void heading(Form& form, double row, double column, Live<QString> text, int colour = readableText, double width = 9)
{
    form.add(Label{.at = cells(row, column, width, 0.7),
                   .text = std::move(text),
                   .font = u"8.Arial Bold"_s,
                   .colour = Colours{colour, windowGround}});
}

Entry cell(double row, double column, const Value& value, const char* picture)
{
    return {.at = cells(row, column, cellWide, cellHigh),
            .value = value,
            .picture = QString::fromLatin1(picture),
            .locked = true,
            .colour = boja_zelena};
}

void addMeter(EntryWork& work, double row, const Meter& meter)
{
    Form& form = work.form;
    const char* picture = meter.decimals ? "9999999999.99" : "9999999999999";
    // A box would take the digits of who types on without looking: he hears a tone, and reads it beside the field.
    const auto isTyped = std::make_shared<bool>(false);
    const auto warning = [&work, meter, isTyped] {
        const qint64 typed = work.item.row().scaled(meter.state, meter.decimals);
        return *isTyped ? PROVERA(*meter.before, typed, meter.decimals) : QString();
    };
    const auto unlessWarned = [warning](const QString& text) {
        return [warning, text] { return warning().isEmpty() ? text : QString(); };
    };
    heading(form, row, meter.headings.state, meter.name);
    heading(form, row, meter.headings.period, unlessWarned(meter.name));
    heading(form, row + 0.7, meter.headings.below, unlessWarned(u"PERIOD"_s));
    form.add(Label{.at = cells(row, meter.column + toPeriod, cellWide, 1.4),
                   .text = warning,
                   .font = u"8.Arial Bold"_s,
                   .colour = Colours{pink, windowGround}});

    form.add(cell(row + 1, meter.column,
                  {.kind = ValueKind::Number,
                   .width = 17,
                   .decimals = meter.decimals,
                   .read = [meter] { return text::numberText(*meter.before, meter.decimals); }},
                  picture));
    Entry state = cell(row + 2, meter.column, work.item[meter.state], picture);
    state.locked = work.oprotect;
    state.colour = boja_zuta;
    state.changed = [&work, isTyped, warning] {
        *isTyped = true;
        if (!warning().isEmpty())
            boxes::TON_GRESKE();
        work.calculate();
    };
    form.add(std::move(state));
    form.add(cell(row + 1.5, meter.column + toPeriod, work.item[meter.period], picture));
}

void addDates(EntryWork& work, double row)
{
    work.form.add(Label{.at = cells(row + 1, 1), .text = [&work] { return text::dateText(work.previous.reading); }});
    work.form.add(Label{.at = cells(row + 2, 1),
                        .text = [&work] { return text::dateText(work.item.row().date(DAT1_)); },
                        .colour = Colours{pink, windowGround}});
}

// -- the marks beside a profit: white while two profits agree

struct Mark {
    Field one, other;
    bool byRatio; // electronic and mechanical profits
    int colour;   // while they do not agree

    bool agree(const tables::Row& item, const EntryWork& work) const
    {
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
    {ElectronicInOut, 8.5, "IN", "OUT", false, {boja_13, boja_12}},
    {ElectronicBetWin, 11.5, "BET", "WIN", true, {boja_13, boja_34}},
    {MechanicalInOut, 16, "IN", "OUT", false, {boja_24, boja_12}},
    {MechanicalBetWin, 19, "BET", "WIN", true, {boja_24, boja_34}},
};
static_assert(std::size(pairs) == counterPairs.size());

void addPair(EntryWork& work, const PairOnForm& of)
{
    Form& form = work.form;
    const CounterPair& pair = counterPairs[of.pair];
    const ItemValues::States& before = work.previous.counters[of.pair];
    const QString in = QString::fromLatin1(of.in), out = QString::fromLatin1(of.out);
    addDates(work, of.row);
    addMeter(work, of.row, {in, first, {15, 34, 32}, pair.in, pair.inPeriod, &before.in, pair.decimals});
    addMeter(work, of.row, {out, second, {49, 64, 63}, pair.out, pair.outPeriod, &before.out, pair.decimals});

    heading(form, of.row, 78, in + u'-' + out, darkRed);
    heading(form, of.row + 0.7, 78, u"PERIOD"_s, darkRed);
    form.add(cell(of.row + 1.5, profit, work.item[pair.profit], pair.decimals ? "9999999999.99" : "9999999999999"));
    for (int i = 0; i < 2; ++i)
        form.add(Label{.at = cells(of.row + 1.5, marks + 1.5 * i, 1.2, cellHigh),
                       .text = u" "_s,
                       .colour =
                           [&work, mark = of.marks[i]] {
                               return Colours{readableText, mark.agree(work.item.row(), work) ? white : mark.colour};
                           },
                       .hidden = [&work] { return work.lControl; }});
    if (of.payout)
        form.add(Label{.at = cells(of.row + 3, 60, 32, 0.8),
                       .text =
                           [&work, payout = pair.payout] {
                               return u"WIN PERIOD : BET PERIOD = "_s
                                      + text::numberText(work.item.row().hundredths(payout), 2, 6) + u" %"_s;
                           },
                       .font = u"8.Helv"_s,
                       .colour = Colours{darkGreen, windowGround}});
}

} // namespace

void addCounterPairs(EntryWork& work)
{
    const auto box = [&](double row, const char* caption) {
        work.form.add(
            Frame{.at = cells(row, 0, 93, 7.3), .caption = QString::fromLatin1(caption), .font = u"10.Arial Bold"_s});
    };
    box(8, "ELECTRONIC");
    box(15.5, "MECHANIC");
    for (const PairOnForm& pair : pairs)
        addPair(work, pair);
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
        {23, "ELECTRONIC", "E.GAME", "E.MISTERY", "Number of mistery", GAME_, GAMED_, MISTERY_, MISD_, MIS_,
         &before.game, &before.mystery},
        {26, "MECHANIC", "M.GAME", "M.MISTERY", "Number of jackpot", GAME1_, GAME1D_, MISTERY1_, MIS1D_, MIS1_,
         &before.game1, &before.mystery1},
    };
    Form& form = work.form;
    for (const Block& of : blocks) {
        heading(form, of.row, 1, QString::fromLatin1(of.name), readableText, 13);
        addDates(work, of.row);
        addMeter(work, of.row,
                 {QString::fromLatin1(of.game), first, {15, 32, 32}, of.gameField, of.gamePeriod, of.gameBefore});
        addMeter(work, of.row,
                 {QString::fromLatin1(of.mistery),
                  second,
                  {47, 62, 63},
                  of.misteryField,
                  of.misteryPeriod,
                  of.misteryBefore});
        form.add(Label{.at = cells(of.row + 1.5, 74.7), .text = QString::fromLatin1(of.count)});
        form.add(Entry{.at = cells(of.row + 1.5, 87.7, 0, cellHigh),
                       .value = work.item[of.countField],
                       .picture = u"9999"_s,
                       .locked = work.oprotect,
                       .colour = boja_zuta});
    }
    form.add(Label{.at = cells(22.8, 71),
                   .text = u"Mechanic : Electronic = 1 : "_s + QString::number(work.odnos),
                   .colour = Colours{darkRed, windowGround}});
}

} // namespace entry
