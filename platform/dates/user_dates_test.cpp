#include "platform/dates/user_dates.h"

#include <gtest/gtest.h>

TEST(UserDates, ATypedDateIsThatDateOrNone)
{
    const struct {
        const char *picture, *typed, *date;
    } cases[] = {
        {"d.M.yyyy.", "29.02.2028.", "2028-02-29"},
        {"d.M.yyyy.", " 5,3,27", "2027-03-05"},
        {"d.M.yyyy.", "5.3.85", "1985-03-05"},
        {"d.M.yyyy.", "050327", "2027-03-05"},
        {"M/d/yyyy", "5/3/2027", "2027-05-03"},
        {"M/d/yyyy", "05.03.2027", "2027-03-05"},
        {"M/d/yyyy", "2027.03.05.", "2027-03-05"},
        {"d.M.yyyy.", "2027-03-05", "2027-03-05"},
        {"yyyy-MM-dd", "20270305", "2027-03-05"},
        {"d.M.yyyy.", "29.2.2027", ""},
        {"d.M.yyyy.", "5.3.", ""},
        {"d.M.yyyy.", "5.3.202", ""},
        {"d.M.yyyy.", "5.3.20277", ""},
        {"d.M.yyyy.", "5.3.1027", ""},
        {"d.M.yyyy.", "1.1.2027.5.3.", ""},
    };
    for (const auto& one : cases)
        EXPECT_EQ(dates::typedDate(one.typed, one.picture, {2027, 1, 1}).toString(Qt::ISODate).toStdString(), one.date)
            << one.typed;
}
