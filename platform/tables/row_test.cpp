#include "platform/tables/row.h"

#include "platform/tables/bulk_row.h"
#include "platform/text/literals.h"

#include <limits>
#include <stdexcept>

#include <gtest/gtest.h>

using namespace tables;

namespace {

constexpr Field CODE_{"CODE_"}, NAME_{"NAME_"}, SUM_{"SUM_"}, PART_{"PART_"}, DAY_{"DAY_"}, ULAZ1D_{"ULAZ1d_"},
    OTHER_{"OTHER_"};
constexpr FieldSpec fields[] = {{CODE_, FieldType::Text, 5},      {NAME_, FieldType::Text, 12},
                                {SUM_, FieldType::Number, 12, 2}, {PART_, FieldType::Number, 6, 2},
                                {ULAZ1D_, FieldType::Number, 20}, {DAY_, FieldType::Date, 8}};
constexpr TableLayout layout{"T.DBF", fields};

Row emptyRow()
{
    return Row(Structure::of(layout));
}

} // namespace

TEST(Row, ReadsNumbersAsFarAsTheyAreNumbers)
{
    const struct {
        const char* stored;
        qint64 hundredths;
        qint64 whole;
    } cases[] = {
        {"", 0, 0},
        {"       12.34", 1234, 12},
        {"      -12.50", -1250, -13},
        {"12.345", 1235, 12},
        {"-0.5", -50, -1},
        {"+7", 700, 7},
        {"*****", 0, 0},
        {"12ab.9", 1200, 12},
        {".995", 100, 1},
        {"1.2.3", 120, 1},
        {"- 5", 0, 0},
        {"1-5", 100, 1},
    };
    for (const auto& one : cases) {
        Row row = emptyRow();
        row.setStored(SUM_, one.stored);
        EXPECT_EQ(row.hundredths(SUM_), one.hundredths) << one.stored;
        EXPECT_EQ(row.whole(SUM_), one.whole) << one.stored;
    }
    Row row = emptyRow();
    row.setStored(ULAZ1D_, "9223372036854775807");
    EXPECT_EQ(row.whole(ULAZ1D_), std::numeric_limits<qint64>::max());
    for (const char* tooLarge : {"9223372036854775808", "99999999999999999999"}) {
        row.setStored(ULAZ1D_, tooLarge);
        EXPECT_THROW((void)row.whole(ULAZ1D_), std::overflow_error);
        EXPECT_EQ(row.shown(ULAZ1D_).trimmed(), QString::fromLatin1(tooLarge));
    }
}

TEST(Row, NumbersLoseDecimalsBeforeTheyAreRefused)
{
    const struct {
        qint64 value;
        int decimals;
        const char* stored;
    } cases[] = {
        {1234, 2, " 12.34"},
        {5, 0, "  5.00"},
        {12345, 3, " 12.35"},
        {-1005, 3, " -1.01"},
        {123456, 2, "1234.6"},
        {9999996, 2, "100000"},
        {-12345, 0, "-12345"},
        {99999950, 2, nullptr},
        {1000000, 0, nullptr},
        {-123456, 0, nullptr},
        {std::numeric_limits<qint64>::max(), 0, nullptr},
    };
    for (const auto& one : cases) {
        Row row = emptyRow();
        row.setStored(PART_, "  1.00");
        EXPECT_EQ(row.setScaled(PART_, one.value, one.decimals), one.stored != nullptr) << one.value;
        EXPECT_EQ(row.stored(PART_).toByteArray(), one.stored != nullptr ? one.stored : "  1.00") << one.value;
    }
}

TEST(Row, HoldsTextsAndDatesAtTheWidthOfTheirFields)
{
    Row row = emptyRow();
    row.set(NAME_, u"Čačak šljiva i još"_s);
    row.set(CODE_, u"17"_s);
    row.set(DAY_, QDate(2024, 2, 29));
    EXPECT_EQ(row.text(NAME_), u"Čačak šljiva"_s);
    EXPECT_EQ(row.stored(NAME_).front(), char(0xC8));
    EXPECT_EQ(row.text(CODE_), u"17"_s);
    EXPECT_EQ(row.wholeText(CODE_), u"17   "_s);
    EXPECT_EQ(row.stored(DAY_).toByteArray(), "20240229");
    EXPECT_EQ(row.shown(DAY_), u"29.02.2024"_s);
    EXPECT_EQ(row.shown(SUM_), u"        0.00"_s);
    EXPECT_TRUE(row.isBlank(SUM_));
    EXPECT_TRUE(row.isChanged(CODE_));
    EXPECT_FALSE(row.isChanged(SUM_));

    row.set(DAY_, QDate());
    EXPECT_TRUE(row.isBlank(DAY_));
    EXPECT_FALSE(row.date(DAY_).isValid());
    EXPECT_EQ(row.date(Field{"day_"}), QDate());

    row.setStored(CODE_, {"17\0\0\0", 5}); // as some programs fill their texts
    row.setStored(NAME_, QByteArray(12, '\0'));
    EXPECT_EQ(row.text(CODE_), u"17"_s);
    EXPECT_TRUE(row.isBlank(NAME_));
}

TEST(Row, ThatDoesNotExistReadsBlankAndTakesNothing)
{
    Row none;
    none.set(NAME_, u"x"_s);
    none.setMarkedDeleted(true);
    none.clear();
    none.copyFrom(emptyRow());
    EXPECT_TRUE(none.setWhole(SUM_, 5));
    EXPECT_EQ(none.whole(SUM_), 0);
    EXPECT_EQ(none.shown(NAME_), QString());
    EXPECT_FALSE(none.isChanged() || none.markedDeleted() || none.date(DAY_).isValid());

    Row row = emptyRow();
    row.set(OTHER_, u"x"_s);
    EXPECT_EQ(row.text(OTHER_), QString());
    EXPECT_FALSE(row.isChanged());
}

TEST(Row, CopiesByNameBetweenLayoutsAndByBytesWithinOne)
{
    Row from = emptyRow();
    from.setStored(CODE_, "0 17");
    from.setStored(SUM_, " 00012.5    ");
    from.set(DAY_, QDate(2024, 12, 31));
    from.set(NAME_, u"128.5"_s);
    Row twin = emptyRow();
    twin.copyFrom(from);
    EXPECT_EQ(twin.bytes(), from.bytes());

    static constexpr FieldSpec otherFields[] = {{SUM_, FieldType::Number, 8, 1},
                                                {DAY_, FieldType::Text, 10},
                                                {CODE_, FieldType::Text, 3},
                                                {NAME_, FieldType::Number, 7, 2},
                                                {OTHER_, FieldType::Text, 2}};
    Row other(Structure::of({"O.DBF", otherFields}));
    other.set(OTHER_, u"ok"_s);
    other.copyFrom(from);
    EXPECT_EQ(other.stored(SUM_).toByteArray(), "    12.5");
    EXPECT_EQ(other.text(DAY_), u"31.12.2024"_s);
    EXPECT_EQ(other.stored(NAME_).toByteArray(), " 128.50");
    EXPECT_EQ(other.text(OTHER_), u"ok"_s);

    // What other programs left where a number did not fit, or a damaged one, stays for somebody to correct.
    for (const char* damaged : {"*****", "50a0", "1.2.3", "- 5"}) {
        from.setStored(SUM_, damaged);
        EXPECT_FALSE(from.number(SUM_, 2)) << damaged;
        EXPECT_TRUE(other.copyFrom(from));
        EXPECT_EQ(other.text(SUM_).trimmed(), QLatin1String(damaged));
    }
    for (const char* sound : {"", "-12.50", "  7", ".5 "}) {
        from.setStored(SUM_, sound);
        EXPECT_EQ(from.number(SUM_, 2), from.hundredths(SUM_)) << sound;
    }
}

TEST(BulkRow, LeavesTheSameBytesAsARow)
{
    Row row = emptyRow();
    BulkRow bulk(row.structure());
    bulk.take(row);
    for (const Field field : {SUM_, PART_, ULAZ1D_, OTHER_})
        for (const qint64 value : {0LL, -5LL, 99'999LL, 123'456LL, 1'234'567'890'123LL})
            for (const int decimals : {0, 2, 3}) {
                EXPECT_EQ(bulk.setScaled(field, value, decimals), row.setScaled(field, value, decimals));
                EXPECT_EQ(bulk.scaled(field, decimals), row.scaled(field, decimals));
                ASSERT_EQ(bulk.row().bytes(), row.bytes());
            }
    for (const Field field : {DAY_, NAME_, OTHER_})
        for (const QDate date : {QDate(2024, 2, 29), QDate()}) {
            bulk.set(field, date);
            row.set(field, date);
            ASSERT_EQ(bulk.row().bytes(), row.bytes());
        }
}
