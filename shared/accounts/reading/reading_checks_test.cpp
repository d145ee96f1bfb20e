#include "shared/accounts/reading/reading_checks.h"

#include "shared/accounts/reading/operation_types.h"

#include <gtest/gtest.h>

using namespace accounts;

TEST(ReadingChecks, OnlyALowerCounterIsWarnedAbout)
{
    EXPECT_EQ(PROVERA(10050, 10050, 2), "");
    EXPECT_EQ(PROVERA(-5, 0, 0), "");
    EXPECT_EQ(PROVERA(10050, 10049, 2), "Ovaj broj ovde ne sme biti manji od prethodnog broja: \t100.50\r"
                                        "This number may not be lower than the previous number: \t100.50\r"
                                        " \rCancelling the button Cancel - Prekid sa Cancel\r \r"
                                        "Broj je upisan kako je otkucan. Ako je pogrešan, ispravite ga.\r"
                                        "The number is stored as typed. If it is wrong, correct it.");
    EXPECT_FALSE(VALID_MESEC_PERIOD(-1));
}

TEST(ReadingChecks, ListOfOperationTypesOpensOnTheItemsOwn)
{
    EXPECT_EQ(placeOfOperationType(u"CMC            "), 5);
    EXPECT_EQ(placeOfOperationType(u"===="), 4);
    for (const QStringView unknown : {u"Play", u"", u"CMCX"})
        EXPECT_EQ(placeOfOperationType(unknown), 0);
}
