#include "shared/accounts/reading/reading_checks.h"

#include "shared/accounts/reading/operation_types.h"

#include <gtest/gtest.h>

using namespace accounts;

TEST(ReadingChecks, OnlyALowerCounterIsWarnedAbout)
{
    EXPECT_EQ(PROVERA(u"Play", 10050, 10049), u"Manji - Lower");
    for (const auto& [operation, previous, typed] :
         {std::tuple(u"Play", 10050, 10050), {u"Play", -5, 0}, {u"Play", 10050, 0}, {u"ZERO", 10050, 1}})
        EXPECT_EQ(PROVERA(operation, previous, typed), u"") << previous << ' ' << typed;
    EXPECT_FALSE(VALID_MESEC_PERIOD(-1));
}

TEST(ReadingChecks, ListOfOperationTypesOpensOnTheItemsOwn)
{
    EXPECT_EQ(placeOfOperationType(u"CMC            "), 5);
    EXPECT_EQ(placeOfOperationType(u"===="), 4);
    for (const QStringView unknown : {u"Play", u"", u"CMCX"})
        EXPECT_EQ(placeOfOperationType(unknown), 0);
}
