#include "libs/kalderixu/demo_host.h"

#include "platform/programs/starter.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace kalderixu;

namespace {

TEST(LibraryDemos, WindowsAndBoxesAreThoseOfTheProgram)
{
    ProgramDemoHost host;
    ScriptedBoxes boxes;
    boxes.expect(u"ŠTA OVAJ PROGRAM RADI"_s);
    const WindowSteps steps{{.window = u"LATINICA U ĆIRILICU"_s, .picture = u"demo_cyrillic"_s, .keys = u"{Esc}"_s},
                            {.window = u"UTF8-TO"_s, .picture = u"demo_utf8"_s, .keys = u"{Esc}"_s},
                            {.window = u"UTF8-TO"_s, .keys = u"{Esc}"_s},
                            {.window = u"UTF8-TO"_s, .keys = u"{Esc}"_s}};
    TEST_CIRILICA(host);
    _TEST_UNICODE__TO_CYR_LAT(host);
}

TEST(LibraryDemos, TheSampleDocumentIsMadeOnceAndOpenedUnderItsFullName)
{
    const ProgramFolder folder;
    ProgramDemoHost host;
    ScriptedBoxes boxes;
    const programs::StartRecorder recorder;
    boxes.expect(u"Formiran RTF dokument"_s);
    RTF_START(host, u"sample"_s);
    EXPECT_TRUE(folder.read(u"sample.rtf"_s).contains("\\uc0\\u1044 ")); // the Д of "Dokument"
    RTF_START(host, u"sample"_s);
    EXPECT_EQ(recorder.starts.size(), 2U);

    boxes.expect(u"Nije Formiran"_s);
    boxes.expect(u"Nema fajla:"_s);
    RTF_START(host, u"missing\\sample.rtf"_s);
    EXPECT_EQ(recorder.starts.size(), 2U);
}

} // namespace
