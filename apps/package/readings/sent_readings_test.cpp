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
    // Cleared before and behind its reading of the day: 00009 has the second clearing too, and 00008 only the first.
    for (const auto& [code, last] : {std::pair(u"00008"_s, u"09:00"_s), {u"00009"_s, u"09:02"_s}}) {
        appendGiven(packageFolder(), SOLVAR,
                    {{ROBS_, code}, {ZNAK_, companyMark}, {DAT1_, day}, {SAT1_, last}, {ULAZ1_, 0}});
        for (const auto& [time, in] : {std::pair(u"09:00"_s, 0), {u"09:01"_s, 900}, {u"09:02"_s, 0}})
            appendGiven(packageFolder(), ZUDUVEZE_DBF("01_261220120000.INC"),
                        {{ROBS_, code}, {DAT0_, day}, {DAT1_, day}, {SAT1_, time}, {ULAZ1_, in}, {ULAZ1d_, in}});
    }
    lacking << u"00008"_s << u"00008"_s;
    QStringList found;
    for (const SentReading& sent :
         readingsNotIn(tables::Table(packageFolder(), SOLVAR, tables::Access::Reading), readingsInPackages()))
        found << sent.row.text(ROBS_);
    EXPECT_EQ(found, lacking);
}
