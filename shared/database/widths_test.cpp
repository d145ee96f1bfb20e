#include "shared/database/widths.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

using namespace database;

TEST(PlaceKeys, AreEqualHoweverARowSpellsItsCompanyAndVenue)
{
    const QString longNumber(30, u'7'), kept(20, u'7');
    for (const auto& [one, other, isSame] : {std::tuple(u"  12345"_s, u"12345 "_s, true),
                                             {u"rs-12č"_s, u"RS-12Č"_s, true},
                                             {longNumber, kept, true}, // the list of companies keeps less of it
                                             {u"12345"_s, u"123456"_s, false},
                                             {u"12 345"_s, u"12345"_s, false}})
        EXPECT_EQ(isSameCompany(one, other), isSame) << one.toStdString();

    const QString venue = venueKey(u"1"_s, u"Niš"_s, u"Samostalna ugostiteljska radnja Šumice"_s);
    EXPECT_EQ(venueKey(u" 1"_s, u"NIŠ "_s, u" SAMOSTALNA UGOSTITELJSKA RADNJ"_s), venue) << "as a machine keeps it";
    for (const QString& another : {venueKey(u"2"_s, u"Niš"_s, u"Samostalna ugostiteljska radnja Šumice"_s),
                                   venueKey(u"1"_s, u"Bor"_s, u"Samostalna ugostiteljska radnja Šumice"_s),
                                   venueKey(u"1"_s, u"Niš"_s, u"Samostalna radnja Šumice"_s)})
        EXPECT_NE(another, venue);
    EXPECT_NE(venueKey(u"1"_s, u"Bar"_s, {}), venueKey(u"1"_s, {}, u"Bar"_s));
}
