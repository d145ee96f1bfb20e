#include "shared/accounts/account/account_totals.h"

#include "shared/accounts/reading/items_for_tests.h"

using namespace accounts;
using namespace database;
using tables::Row;

namespace {

Row item(QDate previous, QDate reading, std::initializer_list<std::pair<Field, qint64>> hundredths = {},
         QStringView kind = u"PLAY")
{
    static const auto structure = tables::Structure::of(APT);
    Row row(structure);
    row.set(DAT0_, previous);
    row.set(DAT1_, reading);
    row.set(OPIS_, kind);
    for (const auto& [field, value] : hundredths)
        EXPECT_TRUE(row.setHundredths(field, value));
    return row;
}

} // namespace

TEST(AccountTotals, PeriodBeginsWithItsFirstReadingAndABillWithTheOneBefore)
{
    const QDate december(2013, 12, 10), january(2014, 1, 10), february(2014, 2, 10), march(2014, 3, 10);
    const struct {
        std::vector<Row> items;
        bool isBill;
        QDate from, to;
        qint64 days;
    } cases[] = {
        {{item(december, january), item(january, february), item(february, march)}, false, january, march, 59},
        {{item(december, january), item(january, february), item(february, march)}, true, december, march, 90},
        {{item(december, january)}, false, december, january, 31},
        {{item({}, {}), item({}, january), item(january, february)}, false, january, february, 31},
        {{item({}, january), item(january, february)}, true, {}, february, 0},
        {{}, true, {}, {}, 0},
    };
    for (const auto& each : cases) {
        const AccountTotals totals = ZBIROVI_ZA_RACUN_APARATA(each.items, each.isBill);
        EXPECT_EQ(totals.BEG_PERIODA, each.from);
        EXPECT_EQ(totals.END_PERIODA, each.to);
        EXPECT_EQ(totals.zDAYS, each.days);
    }
}

TEST(AccountTotals, OfTwoReadingsOfADayTheLaterOneTellsTheMonth)
{
    std::vector<Row> rows = {item({}, firstDay.addDays(1)), item({}, firstDay.addDays(1)), item({}, firstDay)};
    for (size_t i = 0; i < rows.size(); ++i)
        EXPECT_TRUE(rows[i].setWhole(MESEC_, qint64(5 + i % 2)));
    EXPECT_EQ(ZBIROVI_ZA_RACUN_APARATA(rows).zMESEC, 6);
}

TEST(AccountTotals, StartsAndTestsAreNoProfit)
{
    const std::vector<Row> rows = {
        item({}, firstDay, {{ZARA1_, 10000}, {PROV0_, 1000}, {ULAZ1d_, 100000}, {IZLA1d_, 90000}}, u"INIT"),
        item({}, firstDay, {{ZARA1_, 30000}, {PROV0_, 3000}, {ULAZ1d_, 10000}, {IZLA1d_, 11000}, {ULAZ2d_, 700}}),
        item({}, firstDay, {{ZARA1_, 510}, {PROV1_, 7}}, u" TESTED"),
        item({}, firstDay, {{ZARA1_, 9}}, u"test"),
    };
    const AccountTotals totals = ZBIROVI_ZA_RACUN_APARATA(rows);
    EXPECT_EQ(totals.E_PROFIT, 40519);
    EXPECT_EQ(totals.E_INOUT, 40519);
    EXPECT_EQ(totals.N_PROFIT, 30009);
    EXPECT_EQ(totals.N_PROVIZIJA0, 3000);
    EXPECT_EQ(totals.N_PROVIZIJA1, 0);
    EXPECT_EQ(totals.proc0, 1000);
    EXPECT_EQ(totals.procx, 9182); // from the sums, not the mean of the items
    EXPECT_EQ(totals.wIN, 7);
}

TEST(AccountTotals, PositionsAndNamesMeanTheSameTotal)
{
    std::vector<Row> rows = {item({}, firstDay, {{ZARA3_, 4500}, {ZARA4_, 4700}})};
    rows[0].set(DAT3_, firstDay);
    const AccountTotals totals = ZBIROVI_ZA_RACUN_APARATA(rows);
    const auto at = [&](size_t position) { return accountTotals[position - 1]; };
    EXPECT_STREQ(at(45).name, "E_SOLVAR");
    EXPECT_EQ(totals.*std::get<0>(at(45).member), 4500);
    EXPECT_STREQ(at(47).name, "M_SOLVAR");
    EXPECT_EQ(totals.*std::get<0>(at(47).member), 4700);
    EXPECT_STREQ(at(41).name, "END_DAT3");
    EXPECT_EQ(totals.*std::get<1>(at(41).member), firstDay);
    EXPECT_STREQ(at(29).name, "zDAYS");
}

TEST(AccountTotals, EachSumTakesItsOwnField)
{
    Row row = item({}, firstDay);
    qint64 different = 0;
    for (const auto& column : row.structure()->columns()) {
        if (column.type == tables::FieldType::Number) {
            ASSERT_TRUE(row.setWhole(Field{column.name.constData()}, ++different));
        }
    }
    const AccountTotals totals = ZBIROVI_ZA_RACUN_APARATA(std::vector{row, row});
    const std::pair<qint64, Field> inHundredths[] = {
        {totals.zIN, ULAZ1d_},         {totals.zOUT, IZLA1d_},       {totals.zBET, ULAZ3d_},
        {totals.zWIN, IZLA3d_},        {totals.zGAME, GAMED_},       {totals.zGAME1, GAME1D_},
        {totals.zMIST, MISD_},         {totals.zMIST1, MIS1D_},      {totals.E_INOUT, ZARA1_},
        {totals.M_INOUT, ZARA2_},      {totals.E_SOLVAR, ZARA3_},    {totals.M_SOLVAR, ZARA4_},
        {totals.E_PROVIZIJA0, PROV0_}, {totals.E_PROVIZIJA1, PROV1_}};
    for (const auto& [total, field] : inHundredths)
        EXPECT_EQ(total, 2 * row.hundredths(field)) << field.name;
    const std::pair<qint64, Field> whole[] = {{totals.wIN, ULAZ2d_},  {totals.wOUT, IZLA2d_}, {totals.wBET, ULAZ4d_},
                                              {totals.wWIN, IZLA4d_}, {totals.zMIS, MIS_},    {totals.zMIS1, MIS1_}};
    for (const auto& [total, field] : whole)
        EXPECT_EQ(total, 2 * row.whole(field)) << field.name;
}
