#include "tools/desk/ini_store.h"

#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

using desk::IniStore;

TEST(IniStore, KeepsOrderCommentsAndSpelling)
{
    const TemporaryFolder folder;
    folder.write(u"a.ini"_s, "; top\n\n[Main]\n Size = $1F \n;a=b\nbare\nOld=\x9A\n\n\n[Launch]\nx=1\nY=2\n");
    IniStore store(folder / u"a.ini"_s);
    store.select(u"launch"_s);
    EXPECT_EQ(store.read(u"?"_s), u"x;Y"_s);
    store.remove(u"X"_s);
    store.select(u"MAIN"_s);
    EXPECT_EQ(store.readNumber(u"size"_s), 31);
    EXPECT_EQ(store.readNumber(u"old"_s, 5), 0);
    store.write(u"SIZE"_s, desk::hexNumber(-1));
    EXPECT_EQ(store.readNumber(u"size"_s), -1);
    store.rename(u"old"_s, u"New"_s);
    store.writeNumber(u"Added"_s, 7);
    ASSERT_TRUE(store.save());
    EXPECT_EQ(folder.read(u"a.ini"_s), "; top\r\n\r\n[Main]\r\nSize=$FFFFFFFFFFFFFFFF\r\n;a=b\r\nbare=\r\nNew=\x9A\r\n"
                                       "Added=7\r\n\r\n[Launch]\r\nY=2\r\n");
}

TEST(IniStore, ANewFileIsUtf8AndADamagedOneIsLeftAlone)
{
    const TemporaryFolder folder;
    IniStore store(folder / u"a.ini"_s);
    store.write(u"k"_s, u"š"_s);
    ASSERT_TRUE(store.save());
    EXPECT_EQ(folder.read(u"a.ini"_s), "\xEF\xBB\xBFk=\xC5\xA1\r\n");

    const QByteArray damaged("k=1\r\n\0\0\0", 8);
    folder.write(u"a.ini"_s, damaged);
    store.reload();
    EXPECT_EQ(store.readNumber(u"k"_s), 1);
    EXPECT_FALSE(store.save());
    EXPECT_EQ(folder.read(u"a.ini"_s), damaged);
}
