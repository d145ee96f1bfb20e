#include "shared/protocol/heading.h"

#include "platform/text/clock.h"
#include "shared/settings/settings.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <gtest/gtest.h>

using namespace protocol;

TEST(ProtocolNumber, IsMadeOfCompanyVenueAndMonthOrOfTheMinute)
{
    const auto venue = [](const QString& company, const QString& city, const QString& name) {
        return Place{
            .JMBR = company.leftJustified(30), .MESTO = city.leftJustified(30), .OBJEKAT = name.leftJustified(30)};
    };
    EXPECT_EQ(venueNumber(venue("123", "BOR", "SALA 1"), 5, 2024), "123-2229-24-05");
    EXPECT_EQ(venueNumber(venue(" 12a", "abc", "xy"), 12, 2000), "12A-2135-00-12");
    EXPECT_EQ(OBJECTCODE(u"š"_s, u"Č"_s), QString::number(0x8A + 0xC8));

    const text::TestClock clock(QDateTime({2024, 3, 7}, {9, 41}));
    EXPECT_EQ(numberOfThisMinute(), "240307-0941");
}

TEST(ProtocolHeading, IsAskedForAsTheSettingsSayAndLeavesTheProgramsPeriodAlone)
{
    ProgramFolder folder;
    ScriptedBoxes boxes;
    EXPECT_EQ(askHeading("7-1", {}).number, "7-1");

    ASSERT_TRUE(settings::askProtocolNumber.set(true) && settings::askProtocolPeriod.set(true));
    const boxes::DateRange before = boxes::PERIOD_IZ_TABELE();
    const auto asked = [&](QDate from, QDate to) {
        boxes.expectPrompt("Protocol number:", {"15/24"});
        if (from.isValid())
            boxes.expectPeriod("Protocol period", from, to);
        else
            boxes.cancelPrompt("Protocol period");
        const Heading heading = askHeading("7-1", {{2024, 2, 1}, {2024, 2, 29}});
        return QString(heading.number.trimmed() + heading.periodText());
    };
    EXPECT_EQ(asked({2024, 3, 1}, {2024, 3, 31}), "15/24 ( period 01.03.2024 - 31.03.2024 )");
    EXPECT_EQ(asked({2024, 3, 1}, {2024, 3, 1}), "15/24 ( date 01.03.2024 )");
    EXPECT_EQ(asked({}, {}), "15/24 ( period 01.02.2024 - 29.02.2024 )");
    boxes.cancelPrompt("Protocol number:");
    boxes.cancelPrompt("Protocol period");
    EXPECT_EQ(askHeading("7-1", {}).number, "7-1"); // the account files are named by it
    EXPECT_EQ(boxes::PERIOD_IZ_TABELE(), before);
}
