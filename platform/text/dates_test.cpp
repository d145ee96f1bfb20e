#include "platform/text/dates.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

using namespace text;

TEST(Dates, written_and_stored_forms_go_both_ways)
{
    const QDate date(2024, 2, 9);
    EXPECT_EQ(dateText(date), u"09.02.2024"_s);
    EXPECT_EQ(dateFromText(dateText(date)), date);
    EXPECT_EQ(DTOS(date), u"20240209"_s);
    EXPECT_EQ(dateFromStored("20240209"), date);

    EXPECT_EQ(dateText(QDate()), u"  .  .    "_s);
    EXPECT_EQ(storedDate(QDate()), QByteArray("        "));
    EXPECT_TRUE(isEmptyDateText(dateText(QDate())));
}

TEST(Dates, what_is_no_date_reads_as_empty)
{
    EXPECT_EQ(dateFromText(u" 1. 2. 2024. "), QDate(2024, 2, 1));
    for (const char* text : {"  .  .    ", "", "31.02.2024", "1.2.24", "1.2", "a.b.cccc", "1.2.2024.5", "1.-2.2024"})
        EXPECT_FALSE(dateFromText(QString::fromLatin1(text)).isValid()) << text;
    for (const char* bytes : {"        ", "00000000", "20240231", "2024020", "2024 2 1"})
        EXPECT_FALSE(dateFromStored(bytes).isValid()) << bytes;
    EXPECT_FALSE(isEmptyDateText(u"31.02.2024"));
}
