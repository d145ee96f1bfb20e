#include "apps/vodevad/account_window/account_columns.h"

#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/each_counter_pair.h"

#include <gtest/gtest.h>

using namespace database;
using accounts::CounterPair;
using windows::Colours;

TEST(AccountColumns, coloursWarnOfCountersThatDisagreeAndOfLosses)
{
    const Colours calm{windows::blue, windows::windowGround};
    const Colours warning{windows::pink, windows::windowGround};
    const Colours loss{windows::readableText, windows::pink};
    const struct {
        qint64 odnos, electronic, mechanical; // profits in hundredths
        Colours kind, time;
    } cases[] = {
        {1, 105'00, 104'00, calm, calm},  {1, 105'00, 103'00, warning, calm},
        {10, 1000'00, 99'00, calm, calm}, {10, 1000'00, 98'00, warning, calm},
        {1, -1, 0, calm, loss},           {1, 0, 0, calm, calm},
    };
    tables::Table items = tables::Table::inMemory(APT);
    account_window::AccountContext context;
    const auto columns = windows::columns(account_window::accountColumns, context);
    for (const auto& of : cases) {
        context.odnos = of.odnos;
        tables::Row item = items.blank();
        ASSERT_TRUE(item.setHundredths(ZARA1_, of.electronic) && item.setHundredths(ZARA2_, of.mechanical));
        EXPECT_EQ(columns[1].colour(item), of.kind) << of.electronic << " and " << of.mechanical;
        EXPECT_EQ(columns[3].colour(item), of.time) << of.electronic;
    }
    for (const windows::BrowseColumn& column : columns) // else it would be blank in every row
        EXPECT_TRUE(!column.sizedBy.name || items.structure()->find(column.sizedBy)) << column.sizedBy.name;
}

TEST(AccountColumns, ShowEachCounterPair)
{
    const account_window::AccountContext context;
    const auto columns = windows::columns(account_window::accountColumns, context);
    const EachCounterPair counters(
        {&CounterPair::in, &CounterPair::out, &CounterPair::inPeriod, &CounterPair::outPeriod, &CounterPair::profit});
    EXPECT_EQ(counters.missingIn(columns, APT), "");
}

TEST(AccountColumns, ShowWhatTheRentIsTakenFrom)
{
    tables::Row item = tables::Table::inMemory(APT).blank();
    ASSERT_TRUE(item.setHundredths(ZARA1_, 100'00) && item.setHundredths(PROV0_, 10'00)
                && item.setHundredths(PROV1_, 45'00));
    const account_window::AccountContext context;
    const auto columns = windows::columns(account_window::accountColumns, context);
    const auto base =
        std::ranges::find_if(columns, [](const auto& column) { return column.header.contains(u"5a = 5"); });
    ASSERT_NE(base, columns.end());
    EXPECT_EQ(base->value(item), "90.00");
}
