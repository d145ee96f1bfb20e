#include "shared/accounts/account/unfilled_readings.h"

#include "platform/text/literals.h"
#include "shared/accounts/reading/items_for_tests.h"

using namespace accounts;
using namespace database;

TEST(UnfilledReadings, AreNewOnesWithoutCountersBehindOneThatHasThem)
{
    struct Reading {
        QStringView kind;
        Field counter = {};
        qint64 value = 0;
    };
    const struct {
        std::vector<Reading> readings;
        std::vector<size_t> unfilled;
    } accounts[] = {
        {{{u"INIT", ULAZ1_, 5000}, {u"Play"}, {u"Play"}, {u"Play", ULAZ1_, 6000}, {u"Play"}}, {1, 2, 4}},
        {{{u"Play", ULAZ1_, 5000}, {u"PLAY"}, {u"Play"}}, {}}, // a picked kind means its zeros
        {{{u"Play", ULAZ1_, 5000}, {u"CMC "}, {u"Play"}, {u"Play", ULAZ1_, 10}, {u"Play"}}, {4}},
        {{{u"Play"}, {u"Play"}, {u"Play", IZLA1_, 1}, {u""}, {u"play"}, {u"Play 2"}}, {}}, // a machine that begins at 0
        {{{u"Play", IZLA4_, 5}, {u"Play", MISTERY1_, 1}, {u"Play"}}, {2}}, // one counter of any group is enough
    };
    for (const auto& account : accounts) {
        tables::Table table = tables::Table::inMemory(APT);
        std::vector<tables::Row> rows;
        for (const Reading& reading : account.readings) {
            tables::Row& row = rows.emplace_back(table.blank());
            row.set(OPIS_, reading.kind);
            if (reading.value != 0) {
                EXPECT_TRUE(row.setWhole(reading.counter, reading.value));
            }
            EXPECT_TRUE(table.append(row));
            const auto last = std::ranges::find(account.unfilled, rows.size() - 1);
            EXPECT_EQ(lastCounted(table, table.recordOrder()) != rows.size(), last != account.unfilled.end())
                << rows.size();
        }
        EXPECT_EQ(unfilledReadings(rows), account.unfilled) << &account - accounts;
    }
}
