#include "apps/package/cards/service_card.h"

#include "apps/package/readings/package_for_tests.h"
#include "platform/programs/starter.h"
#include "platform/text/code_page.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QFileInfo>

using namespace database;
using namespace package;

TEST(PackageServiceCard, PrintsTheMachineWithItsOwnLinesWhateverItsCodeHolds)
{
    const WorkerFolder folder;
    folder.add({{ROBS_, u"../.."}, {ROBN_, u"<b>Šest"}});
    appendGiven(packageFolder(), SOLSER, {{ROBS_, u"../.."}, {DAT0_, folder.today}, {TEXT_, u"Ključ & brava"}});
    appendGiven(packageFolder(), SOLSER, {{ROBS_, u"00012"}, {TEXT_, u"Another machine"}});
    const ScriptedBoxes boxes;
    programs::StartRecorder viewer;
    WindowSteps steps{{.window = u"SERVICE CARD OF UNIT"_s, .click = u"PRINT"_s}, {.keys = u"{Esc}"_s}};
    PACKAGE_SERVICE(folder.row(6));

    ASSERT_EQ(viewer.starts.size(), 1u);
    const QFileInfo shown(viewer.starts[0].arguments.value(0));
    EXPECT_EQ(shown.path(), folder / u"TXT"_s);
    const QString page = text::decode(folder.read(u"TXT/"_s + shown.fileName()));
    EXPECT_TRUE(page.contains(u"&lt;b&gt;Šest"));
    EXPECT_TRUE(page.contains(u"Ključ &amp; brava"));
    EXPECT_FALSE(page.contains(u"Another machine"));
}

TEST(PackageServiceCard, OnlyTheWorkerIsToldThatTheBookIsBusy)
{
    const WorkerFolder folder;
    ASSERT_TRUE(tables::createTable(packageFolder(), SOLSER));
    const tables::Table elsewhere(packageFolder(), SOLSER);
    ScriptedBoxes boxes;
    const WindowSteps noWindow;
    PACKAGE_SERVICE(folder.row(1));
    boxes.expect(u"Stop in network"_s);
    COMPANY_PACKAGE_SERVICE(folder.row(1));
}

TEST(PackageServiceCard, ADamagedBookIsKeptAndANewOneTakesTheLines)
{
    const WorkerFolder folder;
    ScriptedBoxes boxes;
    QString kept = u"SOLSER.DBF.BAD"_s;
    for (const QByteArray& damaged : {QByteArray(), QByteArray(1000, '\0')}) {
        folder.write(u"RODUZUVE/SOLSER.DBF"_s, damaged);
        boxes.expect(kept);
        WindowSteps steps{
            {.window = u"SERVICE CARD OF UNIT"_s, .keys = u"{Insert}{Right}{Enter}Nova brava{Enter}{Esc}"_s}};
        COMPANY_PACKAGE_SERVICE(folder.row(1));
        EXPECT_EQ(columnOf(packageFolder(), SOLSER, TEXT_), QStringList(u"Nova brava"_s));
        EXPECT_EQ(folder.read(u"RODUZUVE/"_s + kept), damaged);
        kept += u'2';
    }
}
