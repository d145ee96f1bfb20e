#include "apps/vodevad/venues/venue_code.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

TEST(VenueCode, IsTheSumOfTheStoredCapitals)
{
    EXPECT_EQ(venues::OBJECTCODE(u" 12 "_s, u"Bor"_s, u"bar 7  "_s), u"626");
    EXPECT_EQ(venues::OBJECTCODE({}, u"  "_s, {}), u"0");
    // Č C8, Ć C6, Š 8A, Ž 8E, Đ D0
    EXPECT_EQ(venues::OBJECTCODE(u"č"_s, u"ć"_s, u"šžđ"_s), QString::number(0xC8 + 0xC6 + 0x8A + 0x8E + 0xD0));
}
