#include "shared/accounts/reading/reading_checks.h"

#include "shared/accounts/reading/operation_types.h"

#include <gtest/gtest.h>

using namespace accounts;

TEST(ReadingChecks, OnlyALowerCounterIsWarnedAbout)
{
    EXPECT_EQ(PROVERA(10050, 10049, 2), u"Manji od 100.50;Lower than 100.50");
    EXPECT_EQ(PROVERA(10050, 10050, 2), u"");
    EXPECT_FALSE(VALID_MESEC_PERIOD(-1));
}

TEST(ReadingChecks, ListOfOperationTypesOpensOnTheItemsOwn)
{
    EXPECT_EQ(placeOfOperationType(u"CMC            "), 5);
    EXPECT_EQ(placeOfOperationType(u"===="), 4);
    for (const QStringView unknown : {u"Play", u"", u"CMCX"})
        EXPECT_EQ(placeOfOperationType(unknown), 0);
}
