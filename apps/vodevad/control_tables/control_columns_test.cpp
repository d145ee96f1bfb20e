#include "apps/vodevad/control_tables/control_columns.h"

#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/machine_tables/layouts.h"
#include "testing/each_counter_pair.h"

#include <random>

#include <gtest/gtest.h>

using namespace control_tables;
using namespace database;
using tables::FieldType;
using tables::Row;

namespace {

QString numberOf(const ControlColumn& column)
{
    return column.header.toString().section(u';', -1).trimmed();
}

const ControlColumn& column(QStringView number)
{
    const auto found = std::ranges::find(controlColumns, number, numberOf);
    if (found == std::end(controlColumns))
        throw std::logic_error("no such column");
    return *found;
}

Row rowOf(std::initializer_list<std::pair<Field, QStringView>> values)
{
    Row row(tables::Structure::of(VODEVAD_A));
    for (const auto& [field, value] : values)
        row.set(field, value);
    return row;
}

// Few values in every field, so that many are equal; the codes ascend, as in a table that was made.
tables::Table shuffledTable()
{
    const QStringView texts[] = {u"", u"A", u"AB", u"Ž"};
    const QDate dates[] = {{}, {2023, 12, 31}, {2024, 1, 2}};
    const QStringView amounts[] = {u"-10.50", u"-2", u"0", u"2", u"10.25", u"10.50"};
    std::mt19937 random(1);
    tables::Table table = tables::Table::inMemory(VODEVAD_A);
    for (int code = 10000; code < 10040; ++code) {
        Row row = table.blank();
        for (const tables::FieldSpec& spec : VODEVAD_A.fields) {
            if (spec.type == FieldType::Date)
                row.set(spec.field, dates[random() % 3]);
            else if (spec.type == FieldType::Text)
                row.set(spec.field, texts[random() % 4]);
            else
                row.set(spec.field, amounts[spec.decimals == 0 ? 2 + random() % 4 : random() % 6]);
        }
        row.set(ROBS_, QString::number(code));
        EXPECT_TRUE(table.append(row));
    }
    return table;
}

// What a cell shows, in a form that can be compared.
std::pair<qint64, QByteArray> worth(QString shown)
{
    if (const QDate date = text::dateFromText(shown); date.isValid() || text::isEmptyDateText(shown))
        return {date.isValid() ? date.toJulianDay() : 0, {}};
    if (const auto number = text::writtenNumber(shown.remove(u'%').trimmed(), 2))
        return {*number, {}};
    return {0, text::encode(shown)};
}

} // namespace

TEST(ControlColumns, EveryOrderSortsByWhatItsLitColumnShows)
{
    const std::map<OrderName, QStringList> notOneColumn = {{UNIT_RELATIONSHIP, {u"1.7."_s, u"6.12."_s}},
                                                           {E_INOUT_BRUTO_PROFIT, {u"5.4."_s, u"6.13."_s}},
                                                           {MISTERY_COUNTER, {u"6.2."_s, u"6.3."_s}},
                                                           {COMMISSION_PERCENT, {}},
                                                           {E_WINBET_PERCENT, {}}};
    const tables::Table table = shuffledTable();
    int number = 0;
    for (const SortOrder& order : AISPIS_KOLONA_1) {
        SCOPED_TRACE(order.caption.toString().toStdString());
        EXPECT_TRUE(UREDJENJE(order.name).startsWith(u"%1. "_s.arg(++number)));
        QStringList lit;
        for (const ControlColumn& one : controlColumns)
            if (one.colour && one.colour(Row(), order.name) == sortedBy)
                lit += numberOf(one);
        if (notOneColumn.contains(order.name))
            ASSERT_EQ(lit, notOneColumn.at(order.name));
        else
            ASSERT_EQ(lit.size(), 1);
        const auto& shown = column(!lit.isEmpty()                     ? lit.first()
                                   : order.name == COMMISSION_PERCENT ? u"5.15."_s
                                                                      : u"6.16."_s)
                                .value;

        const bool largestFirst = number == 7 || number >= 34;
        std::vector<tables::RecordNumber> expected = table.recordOrder().records();
        std::ranges::stable_sort(expected, [&](tables::RecordNumber a, tables::RecordNumber b) {
            return worth(shown(table.row(largestFirst ? b : a), order.name))
                   < worth(shown(table.row(largestFirst ? a : b), order.name));
        });
        EXPECT_EQ(table.orderBy(order.key, order.descending).records(), expected);
    }
}

TEST(ControlColumns, ShowNetValuesAndPercentages)
{
    const Row row = rowOf({{ZARA1_, u"1000"},
                           {INITP_, u"100"},
                           {TESTP_, u"10"},
                           {PROV0_, u"25"},
                           {INITC0_, u"2"},
                           {TESTC0_, u"0.20"},
                           {PROV1_, u"390"},
                           {INITC1_, u"30"},
                           {TESTC1_, u"3"},
                           {PROC0_, u"2.56"},
                           {PROC1_, u"-250"},
                           {PROCX_, u"999.99"}});
    const std::pair<QStringView, QStringView> cells[] = {
        {u"5.3.", u"999.99 %"}, {u"5.5.", u"2.5 %"},     {u"5.7.", u"40.0 %"},  {u"5.9.", u"110.00"},
        {u"5.10.", u"2.20"},    {u"5.11.", u"33.00"},    {u"5.12.", u"890.00"}, {u"5.13.", u"2.6 %"},
        {u"5.14.", u"22.80"},   {u"5.15.", u"-250.0 %"}, {u"5.16.", u"357.00"}, {u"6.9.", u"0.00 %"}};
    for (const auto& [number, shown] : cells)
        EXPECT_EQ(column(number).value(row, UNIT_GROUP).trimmed(), shown) << number.toString().toStdString();
    EXPECT_EQ(column(u"5.5.").value(rowOf({{PROV0_, u"5"}}), UNIT_GROUP), u"     0 %"_s);
}

TEST(ControlColumns, MarkCountersThatDisagree)
{
    const struct {
        QStringView ratio, mechanical, inOut, betWin;
        bool marksMechanical, marksBetWin;
    } cases[] = {
        {u"10", u"50", u"510.00", u"511.49", false, false}, {u"10", u"50", u"510.50", u"509.49", true, true},
        {u"5", u"-1000", u"-5003", u"-5003", false, false}, {u"0", u"7", u"10.45", u"9.40", true, false},
        {u"1", u"10", u"10.60", u"9.40", false, true},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.inOut.toString().toStdString());
        const Row row =
            rowOf({{ODNOS_, one.ratio}, {ZARA2_, one.mechanical}, {ZARA1_, one.inOut}, {ZARA3_, one.betWin}});
        EXPECT_EQ(column(u"6.7.").colour(row, UNIT_GROUP) == mismatch, one.marksMechanical);
        EXPECT_EQ(column(u"6.17.").colour(row, UNIT_GROUP) == mismatch, one.marksBetWin);
    }
}

TEST(ControlColumns, ShowEachCounterPair)
{
    const OrderName order = UNIT_CODE;
    const EachCounterPair counters({&accounts::CounterPair::profit, &accounts::CounterPair::payout});
    EXPECT_EQ(counters.missingIn(windows::columns(controlColumns, order), VODEVAD_A), "");
}
