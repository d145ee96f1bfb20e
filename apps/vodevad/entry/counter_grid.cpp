#include "apps/vodevad/entry/counter_grid.h"

#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading_checks.h"

namespace entry {

using namespace accounts;
using namespace database;
using namespace windows;

namespace {

// -- the marks beside a profit: white while two profits agree

struct Mark {
    bool (*agree)(const tables::Row& item, qint64 odnos);
    int colour; // of the ground when they do not
};

constexpr Mark boja_13{[](const tables::Row& item, qint64) { return item.hundredths(ZARA1_) == item.hundredths(ZARA3_); }, 3};
constexpr Mark boja_24{[](const tables::Row& item, qint64) { return item.hundredths(ZARA2_) == item.hundredths(ZARA4_); }, 10};
constexpr Mark boja_12{
    [](const tables::Row& item, qint64 odnos) { return ME_ODNOS(odnos, item.hundredths(ZARA2_), item.hundredths(ZARA1_)); }, 5};
constexpr Mark boja_34{
    [](const tables::Row& item, qint64 odnos) { return ME_ODNOS(odnos, item.hundredths(ZARA4_), item.hundredths(ZARA3_)); }, 7};

// -- the four pairs

struct PairOnForm {
    Pair pair;
    double row; // of the headings; below them the reading before, then this one
    const char *in, *out, *profit;
    Mark marks[2];
    bool payout;
};

constexpr PairOnForm pairs[] = {
    {ElectronicInOut, 7.9, "IN", "OUT", "IN-OUT", {boja_13, boja_12}, false},
    {ElectronicBetWin, 11, "BET", "WIN", "BET-WIN", {boja_13, boja_34}, true},
    {MechanicalInOut, 15.8, "IN", "OUT", "IN-OUT", {boja_24, boja_12}, false},
    {MechanicalBetWin, 18.9, "BET", "WIN", "BET-WIN", {boja_24, boja_34}, true},
};

// Columns of the grid, in cells
constexpr double first = 10, firstPeriod = 25.9, second = 41.8, secondPeriod = 57.7, profit = 73.6, marks = 89.8;
constexpr double cellWide = 15.4, cellHigh = 0.95;

QString pictureOf(int decimals)
{
    return decimals ? QStringLiteral("9999999999.99") : QStringLiteral("9999999999999");
}

// Ends where the numbers below it end.
void heading(Form& form, double row, double column, const QString& text, int colour = 0)
{
    form.add(Label{.at = cells(row, column - 0.3, cellWide - 0.1, 1), .text = text, .font = QStringLiteral("8.Arial Bold"),
                   .colour = Colours{colour, windowGround}, .right = true});
}

void previousDate(EntryWork& work, double row)
{
    work.form.add(Label{.at = cells(row, 1), .text = text::dateText(work.previous.reading)});
}

void currentDate(EntryWork& work, double row)
{
    work.form.add(Label{.at = cells(row, 1), .text = [&work] { return text::dateText(work.item.row().date(DAT1_)); },
                        .colour = Colours{10, windowGround}});
}

void previousCounter(EntryWork& work, double row, double column, qint64 value, int decimals)
{
    work.form.add(Entry{.at = cells(row, column, cellWide, cellHigh),
                        .value = {.kind = ValueKind::Number, .width = 17, .decimals = decimals,
                                  .read = [value, decimals] { return text::numberText(value, decimals); }},
                        .picture = pictureOf(decimals)});
}

Item result(EntryWork& work, double row, double column, Field field, int decimals)
{
    return work.form.add(Entry{.at = cells(row, column, cellWide, cellHigh), .value = work.item[field],
                               .picture = pictureOf(decimals), .locked = true});
}

// The state that is typed. A lower one than before is told and kept: counters are exchanged, or run over.
Item counter(EntryWork& work, double row, double column, Field field, qint64 previous, int decimals)
{
    return work.form.add(Entry{.at = cells(row, column, cellWide, cellHigh),
                               .value = work.item[field],
                               .picture = pictureOf(decimals),
                               .locked = work.oprotect,
                               .check = [previous, decimals](const Typed& typed) {
                                   const QString warning = PROVERA(previous, typed.scaled(decimals), decimals);
                                   if (!warning.isEmpty()) {
                                       boxes::TON_GRESKE();
                                       boxes::C_GRESKA(warning, QStringLiteral("Error - Greška"));
                                   }
                                   return true;
                               },
                               .changed = [&work] { work.calculate(); }});
}

Item addPair(EntryWork& work, const PairOnForm& of)
{
    Form& form = work.form;
    const CounterPair& pair = counterPairs[of.pair];
    const ItemValues::States& before = work.previous.counters[of.pair];
    const double previousRow = of.row + 1, currentRow = of.row + 2, between = of.row + 2;

    const QString period = QStringLiteral("%1 PERIOD");
    const QString in = QString::fromLatin1(of.in), out = QString::fromLatin1(of.out);
    heading(form, of.row, first, in);
    heading(form, of.row + 1, firstPeriod, period.arg(in));
    heading(form, of.row, second, out);
    heading(form, of.row + 1, secondPeriod, period.arg(out));
    heading(form, of.row + 1, profit, period.arg(QString::fromLatin1(of.profit)), 10);

    previousDate(work, previousRow);
    previousCounter(work, previousRow, first, before.in, pair.decimals);
    previousCounter(work, previousRow, second, before.out, pair.decimals);

    currentDate(work, currentRow);
    const Item begin = counter(work, currentRow, first, pair.in, before.in, pair.decimals);
    result(work, between, firstPeriod, pair.inPeriod, pair.decimals);
    counter(work, currentRow, second, pair.out, before.out, pair.decimals);
    result(work, between, secondPeriod, pair.outPeriod, pair.decimals);
    result(work, between, profit, pair.profit, pair.decimals);

    if (of.payout)
        form.add(Label{.at = cells(of.row + 3, secondPeriod, profit + cellWide - secondPeriod - 0.6, 0.9),
                       .text = [&work, payout = pair.payout] {
                           return QStringLiteral("WIN PERIOD : BET PERIOD = ")
                                  + text::numberText(work.item.row().hundredths(payout), 2, 6) + QStringLiteral(" %");
                       },
                       .font = QStringLiteral("8.Helv"),
                       .colour = Colours{12, windowGround},
                       .right = true});
    for (int i = 0; i < 2; ++i)
        form.add(Label{.at = cells(between, marks + 1.4 * i, 1.1, cellHigh),
                       .text = QStringLiteral(" "),
                       .colour = [&work, mark = of.marks[i]] {
                           return Colours{0, mark.agree(work.item.row(), work.odnos) ? white : mark.colour};
                       },
                       .hidden = [&work] { return work.lControl; }});
    return begin;
}

} // namespace

Item addCounterPairs(EntryWork& work)
{
    const auto box = [&](double row, const char* caption) {
        work.form.add(Frame{.at = cells(row, 0.4, 92.4, 7.6), .caption = QString::fromLatin1(caption),
                            .font = QStringLiteral("10.Arial Bold")});
    };
    box(7.4, "ELECTRONIC");
    box(15.3, "MECHANIC");
    std::optional<Item> begin;
    for (const PairOnForm& pair : pairs) {
        const Item field = addPair(work, pair);
        begin = begin.value_or(field);
    }
    return *begin;
}

// -- games, mysteries and jackpots

void addGameCounters(EntryWork& work)
{
    struct Block {
        double row; // of the headings
        const char *name, *game, *mystery, *count;
        Field gameField, gamePeriod, mysteryField, mysteryPeriod, countField;
        qint64 gameBefore, mysteryBefore;
    };
    const Block blocks[] = {
        {23.2, "ELECTRONIC", "E.GAME", "E.MISTERY", "Number of mistery", GAME_, GAMED_, MISTERY_, MISD_, MIS_,
         work.previous.game, work.previous.mystery},
        {26.3, "MECHANIC", "M.GAME", "M.MISTERY", "Number of jackpot", GAME1_, GAME1D_, MISTERY1_, MIS1D_, MIS1_,
         work.previous.game1, work.previous.mystery1},
    };
    Form& form = work.form;
    for (const Block& of : blocks) {
        form.add(Label{.at = cells(of.row, 1, 12, 1), .text = QString::fromLatin1(of.name), .font = QStringLiteral("8.Arial Bold")});
        const QString game = QString::fromLatin1(of.game), mystery = QString::fromLatin1(of.mystery);
        heading(form, of.row, first, game);
        heading(form, of.row + 1, firstPeriod, game + QStringLiteral(" PERIOD"));
        heading(form, of.row, second, mystery);
        heading(form, of.row + 1, secondPeriod, mystery + QStringLiteral(" PERIOD"));

        previousDate(work, of.row + 1);
        previousCounter(work, of.row + 1, first, of.gameBefore, 2);
        previousCounter(work, of.row + 1, second, of.mysteryBefore, 2);

        currentDate(work, of.row + 2);
        counter(work, of.row + 2, first, of.gameField, of.gameBefore, 2);
        result(work, of.row + 2, firstPeriod, of.gamePeriod, 2);
        counter(work, of.row + 2, second, of.mysteryField, of.mysteryBefore, 2);
        result(work, of.row + 2, secondPeriod, of.mysteryPeriod, 2);
        form.add(Label{.at = cells(of.row + 2, 74.7), .text = QString::fromLatin1(of.count)});
        form.add(Entry{.at = cells(of.row + 2, 87.7, 5, cellHigh), .value = work.item[of.countField],
                       .picture = QStringLiteral("9999"), .locked = work.oprotect});
    }
    form.add(Label{.at = cells(23.1, 57.7, 34.5, 0.9),
                   .text = QStringLiteral("Mechanic : Electronic = 1 : ") + QString::number(work.odnos),
                   .colour = Colours{10, windowGround}, .right = true});
}

} // namespace entry
