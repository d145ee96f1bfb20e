#include "platform/text/numbers.h"

#include "platform/text/literals.h"

#include <limits>
#include <stdexcept>

#include <gtest/gtest.h>

using namespace text;

constexpr qint64 largest = std::numeric_limits<qint64>::max();
constexpr qint64 smallest = std::numeric_limits<qint64>::min();

TEST(Numbers, a_sum_that_does_not_fit_is_reported)
{
    EXPECT_EQ(add(largest - 1, 1), largest);
    EXPECT_THROW(add(largest, 1), std::overflow_error);
    EXPECT_THROW(subtract(smallest, 1), std::overflow_error);
    EXPECT_THROW(multiply(largest / 2, 3), std::overflow_error);
    EXPECT_THROW(withDecimals(largest / 10, 0, 2), std::overflow_error);
}

TEST(Numbers, halves_are_rounded_away_from_zero)
{
    struct {
        qint64 value;
        int from, to;
        qint64 expected;
    } cases[] = {
        {1005, 3, 2, 101}, {-1005, 3, 2, -101}, {1004, 3, 2, 100}, {-1004, 3, 2, -100}, {5, 1, 0, 1},
        {-5, 1, 0, -1},    {4, 1, 0, 0},        {12, 0, 2, 1200},  {largest, 18, 0, 9}, {smallest, 18, 0, -9},
    };
    for (const auto& c : cases)
        EXPECT_EQ(withDecimals(c.value, c.from, c.to), c.expected) << c.value;

    EXPECT_EQ(multiplyAndDivide(largest, 50, 100), largest / 2 + 1);
    EXPECT_EQ(multiplyAndDivide(-7, 1, 2), -4);
    EXPECT_EQ(multiplyAndDivide(7, -1, 2), -4);
    EXPECT_EQ(multiplyAndDivide(-7, 5, -10), 4);
    EXPECT_EQ(multiplyAndDivide(1049, 1, 100), 10);
    EXPECT_EQ(multiplyAndDivide(1'000'000'000'000'000, 10'000, 2'000'000'000'000'000), 5000);
    EXPECT_EQ(multiplyAndDivide(-2'000'000'000'000'000, 10'000, 3'000'000'000'000'000), -6667);
    EXPECT_EQ(multiplyAndDivide(largest, largest - 1, -largest), 1 - largest);
    EXPECT_THROW(multiplyAndDivide(largest, largest, 3), std::overflow_error);
    EXPECT_THROW(multiplyAndDivide(largest, 3, 2), std::overflow_error);
}

TEST(Numbers, text_and_pictures)
{
    EXPECT_EQ(numberText(-5, 2), u"-0.05"_s);
    EXPECT_EQ(numberText(0, 2, 8), u"    0.00"_s);
    EXPECT_EQ(numberText(smallest, 0), u"-9223372036854775808"_s);

    struct {
        qint64 value;
        int decimals;
        const char* picture;
        const char* expected;
    } cases[] = {
        {123456789, 2, "9,999,999,999,999.99", "        1,234,567.89"},
        {-12345, 2, "9,999,999,999,999.99", "             -123.45"},
        {-123456, 0, "9,999,999", " -123,456"},
        {123456, 2, "9999999999.99", "      1234.56"},
        {0, 2, "9,999.99", "    0.00"},
        {1005, 3, "99.99", " 1.01"},
        {150, 2, "9999", "   2"},
        {123456789, 2, "9,999.99", "1,234,567.89"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(pictured(c.value, c.decimals, QString::fromLatin1(c.picture)).toStdString(), c.expected);
}

TEST(Numbers, what_a_person_types)
{
    constexpr qint64 refused = -999;
    struct {
        const char* text;
        int decimals;
        qint64 expected;
    } cases[] = {
        {"12,5", 2, 1250},
        {"12.5", 2, 1250},
        {" -3 ", 2, -300},
        {"+7", 0, 7},
        {"", 2, 0},
        {"      .  ", 2, 0},
        {".5", 2, 50},
        {"5.", 2, 500},
        {"1.005", 2, 101},
        {"1.0049", 2, 100},
        {"-0,5", 0, -1},
        {"1.234,56", 2, 123456},
        {"1,234.56", 2, 123456},
        {"1.234.567,8", 1, 12345678},
        {"12,5.", 2, refused},
        {"1.2.3", 2, refused},
        {"1,23.4", 2, refused},
        {"-", 2, refused},
        {"--1", 2, refused},
        {"12a", 2, refused},
        {"1 2", 2, refused},
        {"92233720368547758.08", 2, refused},
        {"1e5", 2, refused},
    };
    for (const auto& c : cases)
        EXPECT_EQ(typedNumber(QString::fromLatin1(c.text), c.decimals).value_or(refused), c.expected) << c.text;
}

TEST(Numbers, a_picture_reads_back_as_its_value)
{
    for (const qint64 value : {0LL, 123456LL, 123456789012345LL, -1234567LL})
        EXPECT_EQ(writtenNumber(pictured(value, 2, u"9,999,999,999,999.99"), 2), value);
    EXPECT_EQ(writtenNumber(u"1,234", 0), 1234);
    EXPECT_EQ(typedNumber(u"1,234", 0), 1);
}
