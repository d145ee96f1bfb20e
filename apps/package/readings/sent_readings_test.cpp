#include "apps/package/readings/sent_readings.h"

#include "apps/package/readings/package_for_tests.h"
#include "shared/database/fields.h"
#include "shared/machine_tables/layouts.h"

#include <gtest/gtest.h>

using namespace database;
using namespace package;

TEST(SentReadings, ACompanyPackageThatLacksThemWouldBillThemAgain)
{
    const ProgramFolder folder;
    ASSERT_TRUE(files::makeFolder(packageFolder()));
    const QDate before(2026, 12, 15), day(2026, 12, 20);
    const struct {
        QStringView code;
        QDate last; // what the package knows
        int in;
        QDate from; // what was sent, with IN 3000 of which 1000 are new
        bool isLacking;
    } machines[] = {{u"00001", before, 2000, before, true},
                    {u"00002", day, 3000, before, false},
                    {u"00003", day, 2000, day, true}, // twice on one day
                    {u"00004", day, 3000, day, false},
                    {u"00005", day.addDays(3), 200, before, false},    // read by somebody else, after a clear memory
                    {u"00007", day.addDays(-1), 3000, before, false}}; // the office has corrected the date
    QStringList lacking;
    for (const auto& machine : machines) {
        appendGiven(packageFolder(), SOLVAR,
                    {{ROBS_, machine.code}, {ZNAK_, companyMark}, {DAT1_, machine.last}, {ULAZ1_, machine.in}});
        appendGiven(packageFolder(), ZUDUVEZE_DBF("01_261220120000.INC"),
                    {{ROBS_, machine.code}, {DAT0_, machine.from}, {DAT1_, day}, {ULAZ1_, 3000}, {ULAZ1d_, 1000}});
        if (machine.isLacking)
            lacking << machine.code.toString();
    }
    appendGiven(packageFolder(), ZUDUVEZE_DBF("01_261220120000.INC"), {{ROBS_, u"00006"}, {DAT1_, day}});
    QStringList found;
    for (const SentReading& sent :
         readingsNotIn(tables::Table(packageFolder(), SOLVAR, tables::Access::Reading), readingsInPackages()))
        found << sent.row.text(ROBS_);
    EXPECT_EQ(found, lacking);
}

TEST(SentReadings, WhatThePackageLacksIsToldWithoutTheWorkersClock)
{
    struct Reading {
        int from, to; // days of December
        QStringView time;
        int in, played;
        QStringView package = u"01_261220120000.INC";
    };
    constexpr QStringView deadClock = u"01_100101002000.INC"; // the first one by name
    const struct {
        const char* what;
        Reading last; // what the company package knows
        std::vector<Reading> sent;
        QStringList lacking; // their times
    } cases[] = {
        {"cleared twice, and the office has both",
         {20, 20, u"09:02", 0, 0},
         {{20, 20, u"09:00", 0, 0}, {20, 20, u"09:01", 900, 900}, {20, 20, u"09:02", 0, 0}},
         {}},
        {"cleared twice, and the office has the first",
         {20, 20, u"09:00", 0, 0},
         {{20, 20, u"09:00", 0, 0}, {20, 20, u"09:01", 900, 900}, {20, 20, u"09:02", 0, 0}},
         {u"09:01"_s, u"09:02"_s}},
        {"the clock went back before the memory was cleared",
         {20, 20, u"02:12", 0, 0},
         {{1, 20, u"02:50", 3000, 1000}, {20, 20, u"02:12", 0, 0}},
         {}},
        {"the clock went back, and the office has the first",
         {1, 20, u"02:50", 3000, 1000},
         {{1, 20, u"02:50", 3000, 1000}, {20, 20, u"02:12", 3100, 100}},
         {u"02:12"_s}},
        {"the clock was dead at the next reading",
         {1, 20, u"18:00", 5000, 1000},
         {{1, 20, u"18:00", 5000, 1000}, {20, 20, u"00:20", 7000, 2000, deadClock}},
         {u"00:20"_s}},
        {"the office has that one too",
         {20, 20, u"00:20", 7000, 2000},
         {{1, 20, u"18:00", 5000, 1000}, {20, 20, u"00:20", 7000, 2000, deadClock}},
         {}},
        {"the office has put it a year back", {1, 20, u"10:00", 3000, 1000}, {{1, 20 + 365, u"10:00", 3000, 1000}}, {}},
        {"and a colleague has cleared the memory since: nothing tells that it has it, but the worker can",
         {30, 30, u"10:05", 0, 0},
         {{1, 20 + 365, u"10:00", 3000, 1000}},
         {u"10:00"_s}},
        {"the clock was behind, and the office has corrected the date of the first",
         {1, 5, u"10:00", 3000, 1000},
         {{1, 2, u"10:00", 3000, 1000}, {2, 3, u"11:00", 4000, 1000, u"01_261203120000.INC"}},
         {u"11:00"_s}},
        {"cleared at each reading, and the office has put both a day back",
         {19, 19, u"10:05", 0, 0},
         {{1, 20, u"10:00", 3000, 3000}, {20, 20, u"10:05", 0, 0}},
         {}},
        {"a colleague has read it on that day, and he after him",
         {1, 20, u"09:35", 2900, 900},
         {{1, 20, u"09:45", 3000, 1000}},
         {u"09:45"_s}},
        {"a colleague has read it after him", {1, 20, u"09:55", 3100, 1100}, {{1, 20, u"09:45", 3000, 1000}}, {}},
        {"the office has the clear memory, but not what was read behind it on that day",
         {20, 20, u"13:19", 0, 0},
         {{20, 20, u"13:19", 0, 0}, {20, 20, u"14:26", 120, 120, u"01_261220150000.INC"}},
         {u"14:26"_s}},
        {"a colleague has read it before the memory was cleared",
         {1, 10, u"12:00", 9000, 4000},
         {{1, 20, u"10:00", 0, 0}, {20, 20, u"10:05", 800, 800}},
         {u"10:00"_s, u"10:05"_s}},
        {"the office has put what it was counted from a day later, with a lower IN",
         {1, 11, u"10:00", 1900, 900},
         {{10, 20, u"11:00", 3000, 1000}},
         {u"11:00"_s}},
        {"the same of a machine that began at 0, and he has cleared it",
         {30, 30, u"10:05", 0, 0},
         {{1, 20 + 365, u"10:00", 3000, 3000},
          {20, 30, u"10:00", 4000, 1000, u"01_261230120000.INC"},
          {30, 30, u"10:05", 0, 0, u"01_261230120000.INC"}},
         {}},
        {"read from an older package, and the office has only what was read in between",
         {1, 10, u"10:00", 2500, 500},
         {{1, 10, u"10:00", 2500, 500}, {1, 20, u"11:00", 3000, 1000, u"01_261220130000.INC"}},
         {u"11:00"_s}},
        {"the office has corrected what it was counted from",
         {1, 10, u"10:00", 1800, 500},
         {{10, 20, u"11:00", 3000, 1000}},
         {u"11:00"_s}},
        {"the office has corrected its counter", {1, 20, u"11:00", 2900, 900}, {{1, 20, u"11:00", 3000, 1000}}, {}},
    };
    for (const auto& [what, last, sent, lacking] : cases) {
        SCOPED_TRACE(what);
        const ProgramFolder folder;
        ASSERT_TRUE(files::makeFolder(packageFolder()));
        const auto add = [](const tables::TableLayout& table, const Reading& reading) {
            const QDate before(2026, 11, 30);
            appendGiven(packageFolder(), table,
                        {{ROBS_, u"00001"},
                         {DAT0_, before.addDays(reading.from)},
                         {DAT1_, before.addDays(reading.to)},
                         {SAT1_, reading.time},
                         {ULAZ1_, reading.in},
                         {ULAZ1d_, reading.played}});
        };
        add(SOLVAR, last);
        for (const Reading& reading : sent)
            add(ZUDUVEZE_DBF(reading.package.toLatin1().constData()), reading);
        QStringList found;
        for (const SentReading& one :
             readingsNotIn(tables::Table(packageFolder(), SOLVAR, tables::Access::Reading), readingsInPackages()))
            found << one.row.text(SAT1_);
        EXPECT_EQ(found, lacking);
    }
}
