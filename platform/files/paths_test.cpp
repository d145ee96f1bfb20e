#include "platform/files/paths.h"

#include "platform/text/literals.h"
#include "testing/drive_c.h"
#include "testing/temporary_folder.h"

#include <QDir>

#include <gtest/gtest.h>

using namespace files;

class Paths : public testing::Test {
protected:
    Paths() { qputenv("VODEVAD_FOLDER", folder.path().toUtf8() + '/'); }
    ~Paths() override { qunsetenv("VODEVAD_FOLDER"); }

    TemporaryFolder folder;
    const DriveC drive{folder / "drive"};
};

#ifndef Q_OS_WIN // which knows no letter case itself, and has drives of its own
TEST_F(Paths, finds_what_is_there_however_it_is_written)
{
    folder.write("Dbf/aps.dbf", "x");
    folder.write("Dbf/ČAČAK.TXT", "x");
    for (const char* name : {"\\DBF\\APS.DBF", "/dbf//Aps.dbf  ", "\\\\DBF/\\aps.DBF", "/TXT/../DBF/aps.dbf"})
        EXPECT_EQ(native(GDE_EXE() + name), folder / "Dbf/aps.dbf") << name;
    EXPECT_EQ(native("dbf\\čačak.txt"), folder / "Dbf/ČAČAK.TXT") << "without a root it lies in the program folder";

    EXPECT_FALSE(exists(GDE_EXE() + "\\ADS"));
    folder.write("ads", "");
    EXPECT_TRUE(exists(GDE_EXE() + "\\ADS"));
    EXPECT_FALSE(exists(""));
    EXPECT_FALSE(exists(" "));
}

TEST_F(Paths, a_new_file_goes_into_the_folders_that_are_there)
{
    folder.write("Firme/Firma-01/x", "");
    EXPECT_EQ(native(GDE_EXE() + "\\FIRME\\FIRMA-01\\2024\\New.DBF"), folder / "Firme/Firma-01/2024/New.DBF");
    EXPECT_TRUE(makeFolder(GDE_EXE() + "\\FIRME\\firma-01\\2024"));
    EXPECT_TRUE(folder.has("Firme/Firma-01/2024"));
}

TEST_F(Paths, of_two_spellings_the_exact_one_wins)
{
    folder.write("USER.TMP", "");
    folder.write("user.tmp", "");
    EXPECT_EQ(native("user.tmp"), folder / "user.tmp");
    EXPECT_EQ(native("User.Tmp"), folder / "USER.TMP");
}

TEST_F(Paths, drives_and_program_files_have_their_place)
{
    EXPECT_EQ(native("c:\\SOLVAR\\LOG.BMP"), folder / "drive/SOLVAR/LOG.BMP");
    EXPECT_EQ(native("C:\\FOTO\\..\\..\\..\\x.jpg"), folder / "drive/x.jpg");
    EXPECT_TRUE(exists("C:\\"));
    EXPECT_FALSE(exists("D:\\"));
    EXPECT_EQ(shown(native("s:/FIRME/FIRMA-01")), "S:\\FIRME\\FIRMA-01");
    EXPECT_EQ(shown(folder / "drive"), folder / "drive");
    const QString copied = u"%1 -> %2: da/ne"_s;
    EXPECT_EQ(withPathsShown(copied.arg(folder / "drive", native("s:/FIRME"))),
              copied.arg(folder / "drive", "S:\\FIRME"));
    EXPECT_EQ(withPathsShown(u"/srv/V\\ZIP\\a.XML: DA /NE\\"_s), u"/srv/V/ZIP/a.XML: DA /NE/"_s);

    folder.write("CALENDAR/x", "");
    folder.write("Calendar.exe", "the Windows program of a copied folder");
    EXPECT_EQ(native("CALENDAR.EXE"), folder / "Calendar.exe") << "a folder is no program";
    folder.write("noteedit", "");
    folder.write("NOTEEDIT.EXE", "");
    EXPECT_EQ(native(GDE_EXE() + "\\NOTEEDIT.EXE "), folder / "noteedit");
    folder.write("libsolvarlogo.so", "");
    EXPECT_EQ(native("SOLVARLOGO.DLL"), folder / "libsolvarlogo.so");
    EXPECT_FALSE(exists("KALDERIXU.DLL"));
}
#else
TEST_F(Paths, ATestLeavesDriveCAloneButFindsWhatIsItsOwn)
{
    EXPECT_EQ(native(u"C:\\RODUZUVE\\..\\..\\FOTO"_s), folder / u"drive/FOTO"_s);
    EXPECT_EQ(native(native(u"C:\\FOTO"_s)), folder / u"drive/FOTO"_s);
    EXPECT_EQ(native(u"APS.DBF"_s), folder / u"APS.DBF"_s);
    EXPECT_EQ(native(u"S:\\FIRME"_s), u"S:/FIRME"_s);
    EXPECT_EQ(shown(native(u"\\\\SERVER\\SHARE\\FIRME"_s)), u"\\\\SERVER\\SHARE\\FIRME"_s);
    EXPECT_EQ(
        withPathsShown(u"C:\\FOTO\\1.JPG -> na -> S:/FIRME/2026/FOTO/1.JPG\r//srv/office/APS.DBF: Path not found."_s),
        u"C:\\FOTO\\1.JPG -> na -> S:\\FIRME\\2026\\FOTO\\1.JPG\r\\\\srv\\office\\APS.DBF: Path not found."_s);
    const QString noPath = u"DA/NE, 12/2026, http://server/a, IN//OUT"_s;
    EXPECT_EQ(withPathsShown(noPath), noPath);
}
#endif

TEST(ReadableName, IsTheHeadingWithoutSignsThatNoFileMayHave)
{
    EXPECT_EQ(readableName(u"PROTOCOL 17/2026 :: \"Klub\" Žar."_s), u"PROTOCOL 17-2026 - 'Klub' Žar"_s);
}

TEST(SafeName, ordinary_codes_stay_and_nothing_leads_elsewhere)
{
    struct {
        const char* text;
        const char* name;
    } cases[] = {
        {"00017", "00017"},
        {"A-12 b.3", "A-12 b.3"},
        {"ČAČAK 1  ", "ČAČAK 1"},
        {"  12", "  12"},
        {"PROGRA~1", "PROGRA~1"},
        {"", "~20"},
        {"   ", "~20"},
        {".", "~2E"},
        {"..", ".~2E"},
        {"../x", "..~2Fx"},
        {"a\\b", "a~5Cb"},
        {"C:", "C~3A"},
        {"a\n", "a~0A"},
        {"con", "~63on"},
        {"LPT1.txt", "~4CPT1.txt"},
        {"CONTI", "CONTI"},
        {"A.", "A~2E"},
        {"a~2Fb", "a~7E2Fb"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(safeName(QString::fromUtf8(c.text)).toStdString(), c.name) << c.text;
}
