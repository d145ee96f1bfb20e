#include "platform/files/ini.h"

#include "platform/files/paths.h"
#include "platform/files/refusal.h"
#include "platform/files/uncalled.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"

#include <QDir>

#include <thread>

#include <gtest/gtest.h>

#ifdef Q_OS_WIN
#include <windows.h>
#else
#include <sys/stat.h>
#include <unistd.h>
#endif

using namespace files;

TEST(IniFile, a_change_touches_one_line)
{
    IniFile ini("; settings\r\nfirst = 1\r\n\r\n[Font]\r\nget_font =  11.Consolas Bold\r\nforeign line\r\n\r\n"
                "[LANGUAGE]\nLOCAL=1");
    EXPECT_EQ(ini.value("", "FIRST"), "1");
    EXPECT_EQ(ini.value("font", "GET_FONT"), "11.Consolas Bold");
    EXPECT_EQ(ini.value("LANGUAGE", "get_font"), std::nullopt);
    EXPECT_EQ(ini.keys("language"), QStringList("LOCAL"));

    ini.set("FONT", "Get_Font", "10.Arial");
    ini.set("font", "say_font", "a\r\n[FTP]");
    ini.set("language", "OTHER", "x");
    ini.set("New", "key", "");
    ini.set("", "first", "2");
    EXPECT_EQ(ini.text().toStdString(),
              "; settings\r\nfirst = 2\r\n\r\n[Font]\r\nget_font =  10.Arial\r\nforeign line\r\n"
              "say_font=a  [FTP]\r\n\r\n"
              "[LANGUAGE]\nLOCAL=1\r\nOTHER=x\r\n[New]\r\nkey=\r\n");
    ini.remove("language", "local");
    EXPECT_EQ(ini.keys("LANGUAGE"), QStringList("OTHER"));
}

TEST(IniFile, ItsFirstSectionIsFoundBehindAMarkOfUtf8)
{
    for (const QString& mark : {u"ď»ż"_s, u"\uFEFF"_s}) {
        IniFile ini(mark + u"[FTP]\r\nserver=a\r\n"_s);
        ini.set(u"FTP"_s, u"SERVER"_s, u"b"_s);
        EXPECT_EQ(ini.text(), mark + u"[FTP]\r\nserver=b\r\n"_s);
    }
}

class Settings : public testing::Test {
protected:
    ProgramFolder folder;
};

TEST_F(Settings, every_type_reads_back)
{
    EXPECT_EQ(INI_READ('C', "GLAVNI", "WINSIZE"), QVariant(QString()));
    EXPECT_EQ(INI_READ('N', "GLAVNI", "WINSIZE").toInt(), 0);
    EXPECT_FALSE(INI_READ('L', "GLAVNI", "WINSIZE").toBool());

    EXPECT_TRUE(INI_WRITE('N', "GLAVNI", "WINSIZE", 1));
    EXPECT_TRUE(INI_WRITE('L', "LANGUAGE", "LOCAL", true, GDE_EXE() + "\\SOLVAR.INI"));
    EXPECT_EQ(INI_READ('N', "glavni", "winsize").toInt(), 1);
    EXPECT_TRUE(INI_READ('L', "LANGUAGE", "local", GDE_EXE() + "\\solvar.ini").toBool());
    EXPECT_FALSE(INI_READ('L', "LANGUAGE", "LOCAL").toBool());

    for (const QString value : {"Čačak; đ", " two blanks  ", "\"quoted\"", "\"", "a=b"}) {
        EXPECT_TRUE(writeIniText("T", "text", value));
        EXPECT_EQ(iniText("T", "text"), value);
    }
    EXPECT_EQ(folder.read("KALDERIX.INI"), "[GLAVNI]\r\nWINSIZE=1\r\n[T]\r\ntext=a=b\r\n");
}

TEST_F(Settings, foreign_bytes_survive_and_what_does_not_fit_is_refused)
{
    const QByteArray foreign = "[X]\r\n;\x81\x83\xE8\xFF\r\n";
    folder.write("KALDERIX.INI", foreign);
    EXPECT_TRUE(writeIniText("X", "a", "č"));
    EXPECT_EQ(folder.read("KALDERIX.INI"), foreign + "a=\xE8\r\n");
    EXPECT_FALSE(writeIniText("X", "a", "Ж"));
    EXPECT_EQ(iniText("X", "a"), "č");
}

TEST_F(Settings, writers_at_the_same_time_lose_nothing)
{
    std::vector<std::thread> writers;
    for (int writer = 0; writer < 4; ++writer) {
        writers.emplace_back([writer] {
            for (int i = 0; i < 5; ++i)
                EXPECT_TRUE(writeIniNumber("S" + QString::number(i), "K" + QString::number(writer), i + 1));
        });
    }
    for (std::thread& writer : writers)
        writer.join();
    for (int writer = 0; writer < 4; ++writer)
        for (int i = 0; i < 5; ++i)
            EXPECT_EQ(iniNumber("S" + QString::number(i), "K" + QString::number(writer)), i + 1);
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("KALDERIX.INI"));
}

#ifdef Q_OS_WIN
TEST_F(Settings, WhatAnotherProgramKeepsToItselfIsWaitedForAndNeverWrittenAnew)
{
    ASSERT_TRUE(writeIniText(u"FONT"_s, u"SIZE"_s, u"12"_s) && writeIniText(u"FONT"_s, u"FACE"_s, u"Arial"_s));
    const std::wstring name = (folder / u"KALDERIX.INI"_s).toStdWString();
    const auto keep = [&] {
        const HANDLE kept = CreateFileW(name.c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr);
        EXPECT_NE(kept, INVALID_HANDLE_VALUE);
        return kept;
    };
    HANDLE kept = keep();
    std::thread other([&] {
        Sleep(100);
        CloseHandle(kept);
    });
    EXPECT_EQ(iniText(u"FONT"_s, u"SIZE"_s), u"12"_s);
    other.join();

    kept = keep();
    EXPECT_FALSE(writeIniText(u"FONT"_s, u"SIZE"_s, u"14"_s));
    QString whyUnread;
    EXPECT_FALSE(readWhole(u"KALDERIX.INI"_s, &whyUnread));
    for (const QString& why : {whatKeepsFromWriting(u"KALDERIX.INI"_s), whyUnread})
        EXPECT_TRUE(why.contains(u"Another program still has this open"_s)) << why.toStdString();
    CloseHandle(kept);
    EXPECT_EQ(iniText(u"FONT"_s, u"SIZE"_s) + iniText(u"FONT"_s, u"FACE"_s), u"12Arial"_s);
}
#else
TEST_F(Settings, WhatCannotBeReadIsNeverWrittenAnew)
{
    folder.write(u"KALDERIX.INI"_s, "[FONT]\r\nSIZE=12\r\n");
    const QByteArray file = QFile::encodeName(folder / u"KALDERIX.INI"_s);
    ASSERT_TRUE(::chmod(QFile::encodeName(folder.path()), 0777) == 0 && ::chmod(file, 0222) == 0);
    const uid_t user = ::geteuid();
    std::ignore = ::seteuid(65534); // root can read everything
    EXPECT_FALSE(writeIniText(u"FONT"_s, u"FACE"_s, u"Arial"_s));
    std::ignore = ::seteuid(user);
    ASSERT_EQ(::chmod(file, 0666), 0);
    EXPECT_EQ(iniText(u"FONT"_s, u"SIZE"_s), u"12"_s);
}
#endif
