#include "shared/machine_tables/layouts.h"

#include "shared/database/layouts.h"

#include <algorithm>

#include <gtest/gtest.h>

using tables::FieldSpec;

// Rows are copied by the names of their fields: one that the package lacks is lost there without a word.
TEST(PackageTable, HoldsEachFieldOfAReading)
{
    for (const FieldSpec& field : database::APT.fields)
        EXPECT_TRUE(std::ranges::any_of(database::ZUDUVEZE.fields, [&](const FieldSpec& sent) {
            return sent.field.name == std::string_view(field.field.name) && sent.type == field.type
                   && sent.width >= field.width && sent.decimals >= field.decimals;
        })) << field.field.name;
}

// checkLayout() refuses a package with other fields than the program's own, and so a worker's readings that he has not
// sent yet. Who changes the fields makes it take the former ones too, and then changes the numbers here.
TEST(PackageTable, IsTheOneThatProgramsInUseExchange)
{
    int rowLength = 1; // the mark of a deleted row
    for (const FieldSpec& field : database::ZUDUVEZE.fields)
        rowLength += field.width;
    EXPECT_EQ(database::ZUDUVEZE.fields.size(), 97u);
    EXPECT_EQ(rowLength, 1426);
}
