#include "apps/vodevad/entry/commission_window.h"

#include "apps/vodevad/entry/entry_work.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/database/fields.h"
#include "shared/help/help_text.h"

namespace entry {

using namespace database;
using namespace windows;

namespace {

constexpr QStringView helpText = uR"(1.PERIOD the state of the counter between two consecutive dates
2.PROFIT FOR PERIOD = Electronic IN-OUT FOR PERIOD
3.COMMISSION FOR PERIOD = PROFIT FOR PERIOD x PERCENT COMMISSION %

CASES WHEN A COMMISSION ZERO:
When A.Description of operations: INIT (initial state) or TEST (testing of mashines)
when the IN-OUT PERIOD greater than zero, then the percentage% set to zero,
WHAT MAKES COMMISSION ZERO, BECAUSE THERE IS NO COMMISSION


1.PERIOD je stanje brojača između dva susedna datuma
2.PROFIT ZA PERIOD = Elektronski IN-OUT ZA PERIOD
3.PROVIZIJA ZA PERIOD = PROFIT ZA PERIOD x PROCENAT PROVIZIJE %

SLUČAJ KADA JE PROVIZIJA JEDNAKA NULI:
Kada je A.Opis operacije: INIT (početno stanje) ili TEST (testiranje rada aparata),
i kada je IN-OUT PERIOD veće od nule, tada se procenat % postavlja na nulu,
ŠTO DAJE PROVIZIJU JEDNAKU NULI, JER TADA NEMA PROVIZIJE)";

const QString small = u"8.Arial Bold"_s;

// One of the two commissions: what it is worked out from, its percentage and its amount.
struct Commission {
    double row;
    QString title, base, percent, amount;
    qint64 previousBase, previousPercent, previousAmount;
    std::function<qint64(const tables::Row&)> currentBase;
    Field percentField, amountField;
};

Entry shownNumber(const Place& at, const std::function<qint64()>& hundredths, const char* picture)
{
    return {.at = at,
            .value = {.kind = ValueKind::Number,
                      .width = 17,
                      .decimals = 2,
                      .read = [hundredths] { return text::numberText(hundredths(), 2); }},
            .picture = QString::fromLatin1(picture),
            .colour = boja_zelena};
}

} // namespace

void UPISUSTAVKU_PROFIT(accounts::EditedReading& reading, const accounts::ItemValues& previous, bool lProtect)
{
    RowEditor row(reading.table(), reading.record);
    const QString previousDate = text::dateText(previous.reading);
    Form form({.title = u"PROFIT FOR PERIOD "_s + previousDate + u" - "_s + text::dateText(row.row().date(DAT1_)),
               .cellsWide = 71,
               .cellsHigh = 17.8});
    form.edits(row);
    form.add(Frame{.at = cells(1.5, 0, 70, 15), .caption = u"COMMISSION"_s, .font = u"10.Arial Bold"_s});

    const Commission commissions[] = {
        {.row = 3,
         .title = u"COMMISSION INCOME FOR STATE (PROVIZIJA ZA DRŽAVU):"_s,
         .base = u"BASE FOR COMMISSION 1"_s,
         .percent = u"COMMIS2ION 1"_s,
         .amount = u"COMMISSION 1"_s,
         .previousBase = previous.profit,
         .previousPercent = previous.commission1,
         .previousAmount = previous.commissionAmount1,
         .currentBase = [](const tables::Row& of) { return of.hundredths(ZARA1_); },
         .percentField = PROC0_,
         .amountField = PROV0_},
        {.row = 10,
         .title = u"COMMISSION INCOME FOR COMPANY (PROVIZIJA ZA FIRMU):"_s,
         .base = u"BASE FOR COMMISSION 2"_s,
         .percent = u"COMMISSION 2"_s,
         .amount = u"COMMISSION 2"_s,
         .previousBase = accounts::secondCommissionBase(previous.profit, previous.commissionAmount1),
         .previousPercent = previous.commission2,
         .previousAmount = previous.commissionAmount2,
         .currentBase =
             [](const tables::Row& of) {
                 return accounts::secondCommissionBase(of.hundredths(ZARA1_), of.hundredths(PROV0_));
             },
         .percentField = PROC1_,
         .amountField = PROV1_}};

    for (const Commission& of : commissions) {
        const auto heading = [&](double line, double column, const QString& text, int colour) {
            form.add(Label{.at = cells(of.row + line, column),
                           .text = text,
                           .font = small,
                           .colour = Colours{colour, windowGround}});
        };
        heading(0, 1, of.title, readableText);
        heading(1, 1, u"PERIOD"_s, darkRed);
        heading(1, 10, u"IN-OUT PROFIT"_s, darkRed);
        heading(1.7, 10, of.base, darkRed);
        heading(1, 32, u"PERCENT %"_s, readableText);
        heading(1.7, 32, of.percent, readableText);
        heading(1, 45, u"IN-OUT"_s, pink);
        heading(1.7, 45, of.amount, pink);

        const auto number = [&](double line, double column, const std::function<qint64()>& value,
                                const char* picture = "9999999999.99") {
            form.add(shownNumber(cells(of.row + line, column), value, picture));
        };
        heading(3, 64, previous.kind.trimmed(), darkRed);
        form.add(Label{.at = cells(of.row + 3, 1), .text = previousDate});
        number(3, 10, [value = of.previousBase] { return value; });
        number(
            3, 32, [value = of.previousPercent] { return value; }, "9999999.99");
        number(3, 45, [value = of.previousAmount] { return value; });

        heading(4, 64, row.row().text(OPIS_).trimmed(), darkRed);
        form.add(Label{.at = cells(of.row + 4, 1),
                       .text = [&] { return text::dateText(row.row().date(DAT1_)); },
                       .colour = Colours{pink, windowGround}});
        number(4, 10, [&row, base = of.currentBase] { return base(row.row()); });
        form.add(Entry{.at = cells(of.row + 4, 32, 12.5, 1),
                       .value = row[of.percentField],
                       .locked = lProtect,
                       .changed =
                           [&] {
                               reading.OBRACUNAJ_JEDNU_STAVKU1();
                               form.refresh();
                           },
                       .colour = boja_zuta});
        number(4, 45, [&row, field = of.amountField] { return row.row().hundredths(field); });
    }

    form.add(
        Toolbar{.at = cells(16, 2, 15.5, 1.4),
                .buttonWidth = 5.3,
                .buttons = {{.picture = u"b_hlp"_s,
                             .action = [] { help::show(helpText, u"PROFIT FOR PERIOD"_s); },
                             .tooltip = u"Help [F1]"_s},
                            {.picture = u"b_end"_s, .action = [&] { form.close(); }, .tooltip = u"Exit [Esc]"_s}}});
    form.run();
}

} // namespace entry
