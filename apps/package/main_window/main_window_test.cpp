#include "apps/package/main_window/main_window.h"

#include "apps/package/main_window/program.h"
#include "platform/programs/starter.h"
#include "testing/drive_c.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

using namespace package;

namespace {

class PackageWindow : public testing::Test {
protected:
    PackageWindow()
    {
        firm.session.data = {firm.path(), u"01"_s, u"2026"_s, u"Zlatni točak d.o.o. za igre na sreću, Niš"_s};
        firm.write(u"SOLVAR.INI"_s, "[FTP]\r\nFTP_NAZIV=Server of the office\r\n");
    }

    Firm firm;
    const DriveC drive{firm / u"C"_s};
    ScriptedBoxes boxes;
    programs::StartRecorder recorder;
};

TEST_F(PackageWindow, EachEditionOffersItsOwnWork)
{
    const struct {
        Edition edition;
        QString title, button, question;
    } cases[] = {
        {companyEdition, u"LOC|SOLVAR COMPANY [00]"_s, u"Forming [Company"_s, u"Forming [Company package] for"_s},
        {collectorEdition, u"LOC|SOLVAR RODUZUVE [01]"_s, u"Send [Roduzuve"_s, u"Send a [Roduzuve package]"_s},
        {serviceEdition, u"LOC|SOLVAR SERVICE [51]"_s, u"Download [Company"_s, u"Receiving from the Internet"_s},
    };
    for (const auto& one : cases) {
        boxes.expect(one.question, 2);
        const WindowSteps steps{{.window = one.title,
                                 .picture = u"package_"_s + one.edition.cProgram.toString().toLower(),
                                 .click = one.button},
                                {.window = one.title, .keys = u"P{Esc}"_s}};
        MAIN_MENI(one.edition, firm.session);
    }
    ASSERT_EQ(recorder.starts.size(), 3U);
    EXPECT_TRUE(recorder.starts[0].waited && recorder.starts[0].program.endsWith(u"KEYWARDEN.EXE"));
}

TEST_F(PackageWindow, ARefusedLoginReachesNoWindow)
{
    firm.write(u"ADSNO"_s, "");
    users::Store store(u"USERS.CFG"_s, {.operations = 1, .memory = 8192, .pause = 0});
    ASSERT_TRUE(store.createWithoutUsers() && store.setUser({3, u"Ana"_s, 4}, u"secret"_s));
    boxes.expect(u"formira se nova baza"_s);
    boxes.cancelPrompt({});
    const WindowSteps noWindow;
    GLAVNI_MENI(collectorEdition);
    EXPECT_TRUE(boxes.finished());
}

} // namespace
