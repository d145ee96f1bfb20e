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
