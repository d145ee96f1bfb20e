#include "samples/samples.h"

#include "platform/tables/table.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/fields.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

using namespace database;

TEST(Samples, ObeyTheRulesAndAreTheSameFromTheSameSeed)
{
    const TemporaryFolder one, two, other;
    const samples::Size size{.machines = 12, .readings = 70};
    samples::fill(one.path(), size);
    samples::fill(two.path(), size);
    samples::fill(other.path(), {.machines = 12, .readings = 70, .seed = 2});
    const auto rows = [](const TemporaryFolder& folder, const TableLayout& layout) {
        QByteArray all;
        tables::Table(folder.path(), layout).forEach([&](const tables::Row& row) {
            all += row.bytes();
            return true;
        });
        return all;
    };
    for (const TableLayout* layout : {&APS, &APC, &APR, &APX, &APT, &APFIR, &APOBJ})
        EXPECT_EQ(rows(one, *layout), rows(two, *layout)) << layout->file;
    EXPECT_NE(rows(one, APT), rows(other, APT));

    // Calculating an account anew changes nothing in it.
    const QByteArray before = rows(one, APT);
    ASSERT_TRUE(accounts::OBRACUNAJ_RADNE_RACUNE(one.path()));
    EXPECT_EQ(rows(one, APT), before);
    EXPECT_THROW(samples::fill(one.path()), std::runtime_error);
}
