#include "tools/dbtoggle/mode_switch.h"

#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "tools/dbtoggle/client_version.h"

#include <gtest/gtest.h>

using namespace dbtoggle;

TEST(ModeSwitch, TurnsTheMarkerOfTheProgramFolderOverAndTellsFailures)
{
    const ProgramFolder folder;
    ScriptedBoxes boxes;

    boxes.expect(u"Uključivanje rada aplikacije"_s, 2);
    boxes.expect(u"Nije bilo nikakvih izmena"_s);
    ADS_KALDERIX();
    EXPECT_FALSE(folder.has(u"ADS"_s));

    boxes.expect(u"Uključivanje rada aplikacije"_s, 1);
    boxes.expect(u"ADS uključen - LOC isključen"_s);
    ADS_KALDERIX();
    EXPECT_TRUE(folder.read(u"ADS"_s).startsWith("KALDERIX\x99 Aplikacija radi sa"));

    boxes.expect(u"Isključivanje rada aplikacije"_s, 0);
    boxes.expect(u"Nije bilo nikakvih izmena"_s);
    ADS_KALDERIX();
    EXPECT_TRUE(folder.has(u"ADS"_s));

    boxes.expect(u"Isključivanje rada aplikacije"_s, 1);
    boxes.expect(u"ADS isključen - LOC uključen"_s);
    ADS_KALDERIX();
    EXPECT_FALSE(folder.has(u"ADS"_s));

    folder.write(u"ADS/a folder"_s, "cannot be erased like a file");
    boxes.expect(u"Isključivanje rada aplikacije"_s, 1);
    boxes.expect(u"Fajl nije obrisan"_s);
    ADS_KALDERIX();

    qputenv("VODEVAD_FOLDER", (folder / u"gone"_s).toUtf8());
    boxes.expect(u"Uključivanje rada aplikacije"_s, 1);
    boxes.expect(u"Fajl nije upisan"_s);
    ADS_KALDERIX();
}

TEST(ModeSwitch, TellsTheClientThatIsNotThere)
{
    const ProgramFolder folder;
    EXPECT_EQ(AX_VERSION(), u"0.0"_s);
    EXPECT_TRUE(AX_VERSION(3).startsWith(u"\r\nNema fajla ACE32.DLL verzija: 0.0  (  )\r\n\r\n"_s));
    EXPECT_EQ(AX_VERSION(5), QString());
}
