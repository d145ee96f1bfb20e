#include "platform/tables/engine/key.h"

#include "platform/tables/row.h"
#include "platform/tables/table.h"
#include "platform/text/literals.h"

#include <limits>

#include <gtest/gtest.h>

using namespace tables;

namespace {

constexpr Field CODE_{"CODE_"}, INDENT_{"INDENT_"}, NAME_{"NAME_"}, SUM_{"SUM_"}, LESS_{"LESS_"}, STEP_{"STEP_"},
    DAY_{"DAY_"};
constexpr FieldSpec fields[] = {{CODE_, FieldType::Text, 5},      {INDENT_, FieldType::Text, 5},
                                {NAME_, FieldType::Text, 6},      {SUM_, FieldType::Number, 6, 2},
                                {LESS_, FieldType::Number, 4, 1}, {STEP_, FieldType::Number, 4},
                                {DAY_, FieldType::Date, 8}};
const auto structure = Structure::of({"T.DBF", fields});

KeyExpression keyOf(const char* expression)
{
    return KeyExpression::parse(expression, *structure).value();
}

} // namespace

TEST(Key, IsMadeOfTheFieldsThatItNames)
{
    Row row(structure);
    row.set(CODE_, u"17"_s);
    row.set(INDENT_, u"  8"_s);
    row.set(NAME_, u"šuma"_s);
    row.set(DAY_, QDate(2024, 3, 7));
    ASSERT_TRUE(row.setHundredths(SUM_, -1250) && row.setScaled(LESS_, 15, 1) && row.setWhole(STEP_, 42));

    const struct {
        const char* expression;
        const char* key;
    } cases[] = {
        {"CODE_", "17   "},
        {"code_+DTOS(DAY_)", "17   20240307"},
        {"NAME_ + CODE_", "\x9Auma  17   "},
        {"UPPER(NAME_)+UPPER(CODE_)", "\x8AUMA  17   "},
        {"LTRIM(INDENT_)", "8    "},
        {"DAY_", "20240307"},
        {"STRZERO(STEP_,6)+ STRZERO(YEAR(DAY_),4)", "0000422024"},
        {"STR(STEP_) + CODE_", "  4217   "},
        {"STR(SUM_,8,1)", "   -12.5"},
        {"STRZERO(SUM_,7,2)", "-012.50"},
        {"STR(STEP_,1)", ":"},
        {"STEP_", "0042"},
        {"SUM_", ",,,,+*.',"},
        {"SUM_ + LESS_ - STEP_", ",,,,,').,,"},
    };
    for (const auto& one : cases) {
        const KeyExpression key = keyOf(one.expression);
        EXPECT_EQ(key.of(row.bytes().constData()), one.key) << one.expression;
        EXPECT_EQ(key.width(), int(strlen(one.key))) << one.expression;
    }
    for (const char* wrong : {"", "CODE", "CODE_+", "CODE_-NAME_", "DTOS(CODE_)", "UPPER(SUM_)", "STR(CODE_)",
                              "DTOS(DAY_", "CODE_)", "STR(STEP_,0)", "STR(SUM_,2,2)", "LEFT(CODE_,2)"})
        EXPECT_FALSE(KeyExpression::parse(wrong, *structure)) << wrong;
}

TEST(Key, SortsBytesAsNumbers)
{
    const char* ascending[] = {"-99999", "-999.9", "-12.50", "-12.49", "-1",     "-0.01", "",
                               "0.01",   "9.99",   "10",     "999.99", "1000.5", "99999", "999999"};
    for (const char* expression : {"SUM_", "SUM_+SUM_", "SUM_-STEP_"}) {
        const KeyExpression key = keyOf(expression);
        QByteArray before;
        for (const char* number : ascending) {
            Row row(structure);
            row.setStored(SUM_, number);
            const QByteArray next = key.of(row.bytes().constData());
            EXPECT_LT(before, next) << expression << " of " << number;
            before = next;
        }
    }
}

TEST(Key, BeginsWithTheValuesThatASearchNames)
{
    const KeyExpression key = keyOf("CODE_+DTOS(DAY_)");
    EXPECT_EQ(key.beginning({u"17"_s}), "17   ");
    EXPECT_EQ(key.beginning({u"17"_s, QDate(2024, 3, 7)}), "17   20240307");
    EXPECT_EQ(key.beginning({u"17"_s, QDate()}), "17           ");
    EXPECT_EQ(key.beginning({u"1234567"_s}), "12345");
    EXPECT_EQ(keyOf("SUM_").beginning({qint64(-3)}), ",,,,,).,,");
}
