#include "apps/package/cards/counter_card.h"

#include "apps/package/cards/card_frame.h"
#include "apps/package/cards/profit_card.h"
#include "apps/package/cards/reading_entry.h"
#include "apps/package/cards/service_card.h"
#include "platform/boxes/boxes.h"
#include "shared/accounts/reading/counters.h"
#include "shared/database/fields.h"

namespace package {

using namespace database;
using namespace windows;

namespace {

const QString title = u"Counters for Unit in period "_s;
constexpr QSizeF cardSize(66, 32.3);

constexpr Colours redOnWhite{darkRed, white}, crvena1{darkRed, windowGround};
constexpr Colours blueOnWhite{blue, white}, zelena1{blue, windowGround};
constexpr Colours plava{darkBlue, windowGround};

struct CounterLine {
    QStringView caption;
    Colours colours = {};
    Field field = {}; // none: the heading of the lines below it
    bool isPercentage = false;
};

constexpr CounterLine counterLines[] = {
    {u"ELECTRONIC"},
    {u"IN counter", redOnWhite, ULAZ1_},
    {u"OUT counter", crvena1, IZLA1_},
    {u"BET counter", redOnWhite, ULAZ3_},
    {u"WIN counter", crvena1, IZLA3_},
    {u"Game counter", blueOnWhite, GAME_},
    {u"Mistery counter:", zelena1, MISTERY_},
    {u"Mistery number", blueOnWhite, MIS_},
    {u"MECHANIC"},
    {u"IN counter", redOnWhite, ULAZ2_},
    {u"OUT counter", crvena1, IZLA2_},
    {u"BET counter", redOnWhite, ULAZ4_},
    {u"WIN counter", crvena1, IZLA4_},
    {u"Game counter", blueOnWhite, GAME1_},
    {u"Mistery counter", zelena1, MISTERY1_},
    {u"Mistery number", blueOnWhite, MIS1_},
    {u"TAX AND RENT", plava},
    {u"Tax for State %", plava, PROC0_, true},
    {u"Rent for Company %", plava, PROC1_, true},
};
static_assert(accounts::holdsEachPair(counterLines, &CounterLine::field,
                                      {&accounts::CounterPair::in, &accounts::CounterPair::out}));

// What differs between the card of the viewer and that of the worker.
struct CardMode {
    std::function<Value(Field)> value;
    bool isProtected = true;
    Action showProfit, showService, showHelp;
};

Entry valueCell(double row, Field field, const CardMode& mode, const QString& picture = {})
{
    Entry entry = CardFrame::cell(row, CardFrame::valueColumn, mode.value(field), picture);
    entry.locked = mode.isProtected;
    return entry;
}

void addCountersAndRun(CardFrame& card, const CardMode& mode)
{
    double row = CardFrame::operationRow;
    for (const CounterLine& line : counterLines) {
        card.addCaption(++row, line.caption.toString(), line.colours, line.field.name ? QString() : largeFont);
        if (!line.field.name)
            continue;
        const QString& picture = line.isPercentage ? percentPicture : amountPicture;
        card.addPrevious(row, line.field, picture);
        card.form().add(valueCell(row, line.field, mode, picture));
    }
    card.addToolbar(row + 2, 64,
                    {{.at = {.width = 40},
                      .caption = u"Profit in period"_s,
                      .action = mode.showProfit,
                      .tooltip = u" CALCULATION for PROFIT for Unit in period "_s},
                     {.at = {.width = 8},
                      .picture = u"225"_s,
                      .keys = "F2",
                      .action = mode.showService,
                      .tooltip = u" [F2] ; Service Book ; Servisna knjižica "_s},
                     {.at = {.width = 8},
                      .picture = u"224"_s,
                      .keys = "F1",
                      .action = mode.showHelp,
                      .tooltip = u" [F1] ; Help ; Pomoć "_s},
                     card.exitButton(8)});
    card.form().run();
}

// A field of the header that leaves room for a small button beside it.
void addWithButton(Form& form, Entry entry, Button button)
{
    entry.at.width = 16;
    button.at = cells(entry.at.row, 60.3, 3.7, entry.at.height);
    button.action = [&form, action = button.action] {
        action();
        form.refresh();
    };
    form.add(std::move(entry));
    form.add(std::move(button));
}

void addTypedHeader(Form& form, ReadingEntry& entry, const CardMode& mode)
{
    form.add(CardFrame::cell(CardFrame::firstRow, CardFrame::valueColumn, entry.reading()[LICE_]));

    Entry period = valueCell(CardFrame::firstRow + 1, MESEC_, mode);
    period.check = VALID_MESEC_PERIOD;
    period.checksOld = true; // a new reading takes over the 0 of an item that belongs to no bill
    period.tooltip = u" Billing period (Bill Month) ; Obračunski period (mesec) ; numbers 1,2,3... 12 to 99"_s;
    form.add(std::move(period));

    Entry date = valueCell(CardFrame::dateRow, DAT1_, mode);
    date.value = entry.date();
    addWithButton(form, std::move(date),
                  {.picture = u"52"_s, .enabled = !mode.isProtected, .action = [&entry] { entry.pickDate(); }});

    form.add(valueCell(CardFrame::dateRow + 1, SAT1_, mode, u"99:99"_s));

    addWithButton(form, CardFrame::cell(CardFrame::operationRow, CardFrame::valueColumn, entry.reading()[OPIS_]),
                  {.picture = u"92"_s,
                   .enabled = !mode.isProtected,
                   .action = [&] { entry.pickOperation(form); },
                   .tooltip = u" Preuzima se u stavku iz šifarnika opisa operacija i ne može se menjati ; Picks up "
                              "item from codebook description of the operation and can not be changed "_s});
}

} // namespace

void PACKAGE_EDIT(OpenPackage& package, tables::RecordNumber record)
{
    RowEditor reading(package.table(), record);
    const CardMode mode{
        .value = [&](Field field) { return reading[field]; },
        .showProfit = [&] { PACKAGE_EDIT_CALCULATION(reading); },
        .showService = [&] { PACKAGE_SERVICE(reading.row()); },
        .showHelp =
            [] { boxes::C_PORUKA(u"Profit for the period only applies to electronic counters"_s, u"Profit"_s); }};
    CardFrame card(title, cardSize, reading, nullptr);
    card.addHeader(reading.row().date(DAT0_), blueOnWhite);
    double row = CardFrame::firstRow;
    for (const HeaderLine& line : headerLines)
        card.form().add(valueCell(row++, line.field, mode));
    addCountersAndRun(card, mode);
}

void COMPANY_PACKAGE_EDIT(OpenPackage& package, tables::RecordNumber record, Edition edition)
{
    ReadingEntry entry(package, record);
    if (!entry.open(edition))
        return;
    RowEditor& reading = entry.reading();
    const CardMode mode{.value = [&](Field field) { return entry.value(field); },
                        .isProtected = entry.isProtected(),
                        .showProfit =
                            [&] {
                                entry.calculate();
                                COMPANU_PACKAGE_EDIT_CALCULATION(reading, entry.previous());
                            },
                        .showService = [&] { COMPANY_PACKAGE_SERVICE(reading.row()); },
                        .showHelp = [&] { HELP_ZA_UPIS_U_KARTICU(reading.row(), title); }};
    CardFrame card(title, cardSize, reading, &entry.previous());
    card.addHeader(mode.isProtected ? reading.row().date(DAT0_) : entry.previous().row().date(DAT1_), blueOnWhite);
    addTypedHeader(card.form(), entry, mode);
    addCountersAndRun(card, mode);
    entry.calculate();
}

} // namespace package
