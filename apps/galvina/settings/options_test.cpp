#include "apps/galvina/settings/options.h"

#include "testing/program_folder.h"

#include <QDir>

#include <gtest/gtest.h>

using namespace galvina;

namespace {

QStringList numbered(int count)
{
    QStringList list;
    for (int i = 0; i < count; ++i)
        list += u"entry %1"_s.arg(i);
    return list;
}

TEST(PhotoSettings, ValuesAndListsSurviveARestartAndEmptiedListsStayEmpty)
{
    const ProgramFolder folder;
    TFullOptions first;
    first.Load();
    first.LastFolder = u"/slike/Čačak/Ниш"_s;
    first.SP_Panel_02_C = true;
    first.SP_Panel_03_W = 222;
    first.SetCapture({2, u".bmp"_s, u"3K"_s});
    first.Favorites = numbered(30);
    first.History = {u"/a"_s, u"/b"_s};
    ASSERT_TRUE(first.Save());
    EXPECT_TRUE(folder.read(u"Galvina.ini"_s).contains("LastFolder=/slike/Čačak/Ниш\r\n"));
    EXPECT_TRUE(folder.read(u"Galvina.ini"_s).contains("FavoritesCNT=30\r\n"));

    TFullOptions second;
    second.Load();
    EXPECT_EQ(second.LastFolder, first.LastFolder);
    EXPECT_TRUE(second.SP_Panel_02_C && !second.SP_Panel_01_C);
    EXPECT_EQ(second.SP_Panel_03_W, 222);
    EXPECT_EQ(second.GetCapture(), first.GetCapture());
    EXPECT_EQ(second.Favorites, numbered(21));
    second.Favorites.clear();
    ASSERT_TRUE(second.Save());

    TFullOptions third;
    third.Load();
    EXPECT_TRUE(third.Favorites.isEmpty());
    EXPECT_EQ(third.History, first.History);
    EXPECT_FALSE(folder.read(u"Galvina.ini"_s).contains("entry"));
}

TEST(PhotoSettings, WhatCouldNotBeSavedIsSavedTheNextTime)
{
    const ProgramFolder folder;
    TFullOptions options;
    options.Load();
    ASSERT_TRUE(QDir().mkdir(folder / u"Galvina.ini"_s)); // stands in the way
    options.Favorites = {u"/photos"_s};
    options.histories.Combo_Remembertext(u"TE_City"_s, u"Bor"_s);
    EXPECT_FALSE(options.Save());
    ASSERT_TRUE(QDir().rmdir(folder / u"Galvina.ini"_s));
    ASSERT_TRUE(options.Save());
    TFullOptions next;
    next.Load();
    EXPECT_EQ(next.Favorites, options.Favorites);
    EXPECT_EQ(next.histories.values(u"TE_City"_s), QStringList{u"Bor"_s});
}

TEST(PhotoSettings, AFileWithOddValuesGivesDefaults)
{
    const ProgramFolder folder;
    folder.write(u"Galvina.ini"_s, "[Options]\r\nSP_Panel_01_W=wide\r\nThemeName=\x8Auma\r\n"
                                   "[Folders]\r\nHistoryCNT=2000000000\r\nHistory0=\r\nHistory1=/b\r\nMaskRename0=x\r\n"
                                   "[Software\\Quorvane\\Morvel Galvina\\Forms\\Form_main]\r\n"
                                   "FormTop=-7\r\nFormWidth=5\r\nFormHeight=400\r\n");
    TFullOptions options;
    options.Load();
    EXPECT_EQ(options.SP_Panel_01_W, 110);
    EXPECT_EQ(options.ThemeName, u"Šuma"_s);
    EXPECT_EQ(options.History, QStringList{u"/b"_s});
    EXPECT_EQ(options.MaskRename, Default_QL_MaskRename());
    EXPECT_EQ(options.Load_Form_Registry(u"Form_main"_s, {1024, 768}), QRect(50, 0, 824, 400));

    ASSERT_TRUE(options.SaveValue(u"Viewer"_s, u"Pos"_s, QRect(1, 2, 30, 40)));
    EXPECT_EQ(options.LoadValue(u"Viewer"_s, u"Pos"_s, QRect()), QRect(1, 2, 30, 40));
}

TEST(PhotoSettings, AHistoryKeepsTheLastValueOnTopAnd51OverARestart)
{
    const ProgramFolder folder;
    TFullOptions options;
    options.histories.replace(u"TE_City"_s, numbered(60));
    for (const QString& typed : {u" entry 3\t"_s, u"  "_s, u"Entry 3"_s})
        options.histories.Combo_Remembertext(u"TE_City"_s, typed);
    const QStringList kept = options.histories.values(u"TE_City"_s);
    EXPECT_EQ(kept.size(), 61);
    EXPECT_EQ(kept.mid(0, 3), QStringList({u"Entry 3"_s, u"entry 3"_s, u"entry 0"_s}));
    ASSERT_TRUE(options.Save());
    EXPECT_EQ(TFullOptions().histories.values(u"TE_City"_s), kept.mid(0, 51));

    QStringList folders = numbered(20);
    QL_AddLine(u"new"_s, folders);
    EXPECT_EQ(folders, QStringList{u"new"_s} + numbered(19));
}

} // namespace
