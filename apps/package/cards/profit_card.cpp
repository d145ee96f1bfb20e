#include "apps/package/cards/profit_card.h"

#include "apps/package/cards/card_frame.h"
#include "apps/package/edition/package_files.h"
#include "apps/package/readings/reading.h"
#include "platform/text/numbers.h"
#include "shared/database/fields.h"

namespace package {

using namespace database;
using namespace windows;

namespace {

constexpr Colours onGround{darkRed, windowGround}, onWhite{darkRed, white};
constexpr double valueColumns[] = {CardFrame::previousColumn, CardFrame::valueColumn, CardFrame::resultColumn};

struct Figure {
    QStringView heading = {};
    std::optional<qint64> hundredths = {};
    QString picture = amountPicture;
};

struct ProfitLine {
    double row;
    QStringView caption;
    Figure figures[3];
};

void addCalculation(CardFrame& card, const tables::Row& reading)
{
    const auto of = [&](Field field) { return reading.hundredths(field); };
    const ProfitLine lines[] = {
        {11.9,
         u"Profit for Unit",
         {{u"IN profit", of(ULAZ1d_)}, {u"OUT profit", of(IZLA1d_)}, {u"IN-OUT profit", of(ZARA1_)}}},
        {14.9,
         u"Tax for State",
         {{u"Tax Percent %", of(PROC0_), percentPicture}, {u"Tax Base", of(ZARA1_)}, {u"Tax amount", of(PROV0_)}}},
        {17.9,
         u"Rent for Company",
         {{u"Rent Percent %", of(PROC1_), percentPicture},
          {u"Rent Base", profitLessTax(reading)},
          {u"Rent amount", of(PROV1_)}}},
        {19.9, u"Net profit", {{}, {}, {{}, netProfit(reading)}}},
    };
    card.addCaption(10.9, u"CALCULATION"_s, onGround, largeFont);
    for (const ProfitLine& line : lines) {
        card.addCaption(line.row, line.caption.toString(), onWhite);
        for (size_t place = 0; place < std::size(valueColumns); ++place) {
            const Figure& figure = line.figures[place];
            if (!figure.heading.isEmpty())
                card.form().add(Label{.at = cells(line.row - 1, valueColumns[place], CardFrame::valueWidth, 0.95),
                                      .text = figure.heading.toString(),
                                      .font = u"10.Arial Bold"_s,
                                      .colour = onGround,
                                      .right = true});
            if (!figure.hundredths)
                continue;
            const Value value{.kind = ValueKind::Number,
                              .width = 20,
                              .decimals = 2,
                              .read = [amount = *figure.hundredths] { return text::numberText(amount, 2); }};
            card.form().add(CardFrame::cell(line.row, valueColumns[place], value, figure.picture));
        }
    }
}

void showProfit(RowEditor& reading, RowEditor* previous, QDate since)
{
    CardFrame card(u"Profit for Unit in period "_s, {86, 24.3}, reading, previous);
    card.addHeader(since, {});
    double row = CardFrame::firstRow;
    for (const HeaderLine& line : headerLines)
        card.form().add(CardFrame::cell(row++, CardFrame::valueColumn, reading[line.field]));
    card.form().add(Label{.at = cells(CardFrame::dateRow, CardFrame::resultColumn),
                          .text = QString(QString::number(reading.row().whole(DAYS_)) + u" days"_s),
                          .colour = onGround});
    addCalculation(card, reading.row());
    card.addToolbar(
        21.9, 84,
        {{.at = {.width = 75.6}, .caption = u"Profit for Unit in period"_s, .enabled = false}, card.exitButton(8.4)});
    card.form().run();
}

} // namespace

void PACKAGE_EDIT_CALCULATION(RowEditor& reading)
{
    showProfit(reading, nullptr, reading.row().date(DAT0_));
}

void COMPANU_PACKAGE_EDIT_CALCULATION(RowEditor& reading, RowEditor& previous)
{
    showProfit(reading, &previous, (isCompanyRow(reading.row()) ? reading : previous).row().date(DAT1_));
}

} // namespace package
