#include "tools/desk/language_table.h"

#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

TEST(LanguageTable, LinesCountByTheirNumberOrTheirPlace)
{
    const TemporaryFolder folder;
    folder.write(u"Languages/Test.lng"_s, "1=of the other tool");
    folder.write(u"Languages/Tool/TEST.LNG"_s, ";one\r\n2nd\r\nword=ignored\r\n 5 =f\x9A=rest\r\n4=\r\n99=beyond\r\n");
    desk::LanguageTable table({"a", "b", "c", "d", "e"});
    table.load(folder.path(), u"Tool"_s, u"Test"_s);
    EXPECT_EQ(table[1] + table[2] + table[3] + table[4] + table[5], u"a2ndcdfš"_s);
    table.load(folder.path(), u"Other"_s, u"Test"_s);
    EXPECT_EQ(table[1], u"of the other tool"_s);
}
