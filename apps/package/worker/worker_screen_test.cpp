#include "apps/package/worker/worker_screen.h"

#include "apps/package/readings/package_for_tests.h"
#include "platform/windows/browse.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QAbstractScrollArea>
#include <QScrollBar>

using namespace database;
using namespace package;

namespace {

const QString list = u"COMPANY PACKAGE"_s, card = u"Counters for Unit"_s;

WindowStep typeCounters(int in, int out)
{
    return {.window = card, .keys = u"3{Enter}{Enter}{Enter}%1{Enter}%2{Enter}{Esc}"_s.arg(in).arg(out)};
}

} // namespace

TEST(WorkerScreen, ACollectorsDayByTheKeyboard)
{
    const WorkerFolder folder;
    const PrintedReports printed;
    ScriptedBoxes boxes;
    boxes.expect(u"You can not delete archived data"_s);
    WindowSteps steps{{.window = u"COMPANY PACKAGE  ( 5 ) "_s, .keys = u"{Delete}{Down}oNe"_s},
                      typeCounters(6000, 2400),
                      {.window = u"( 4 ) *"_s, .keys = u"{Up}{Insert}{Tab}"_s}, // from the red row, after the white one
                      typeCounters(6500, 2500),
                      {.window = list, .keys = u"{Down}{Down}nE"_s},
                      typeCounters(5300, 2000),
                      {.window = list, .picture = u"worker-screen"_s, .keys = u"{F2}bu"_s},
                      {.window = u"( 2 ) *"_s, .keys = u"by"_s},             // a bill of this machine alone
                      {.window = u"( 7 ) *"_s, .keys = u"a{Down}{Down}d"_s}, // the first reading of 00005
                      {.window = u"( 8 ) "_s, .keys = u"s"_s},
                      {.window = u"WORKING SERVICE CARD OF UNIT 00005"_s, .keys = u"{Insert}{Esc}"_s},
                      {.window = list, .keys = u"{Esc}"_s}};
    COMPANY_PACKAGE_VIEW(collectorEdition);

    ASSERT_EQ(printed.all().size(), 3u);
    EXPECT_TRUE(printed.all()[0].hasLine({u"00031"_s, u"5,300.00"_s}));
    EXPECT_TRUE(printed.all()[1].hasLine({u"1,300.00"_s, u"130.00"_s, u"234.00"_s}));
    EXPECT_FALSE(printed.all()[2].text().contains(u"1,300.00"));
    EXPECT_EQ(folder.column(ROBS_).mid(5), (QStringList{u"00005"_s, u"00031"_s}));
    EXPECT_EQ(folder.column(ZARA1_).mid(5), (QStringList{u"1000.00"_s, u"300.00"_s}));
    EXPECT_EQ(folder.column(PROV1_).mid(5), (QStringList{u"180.00"_s, u"54.00"_s}));
    EXPECT_EQ(columnOf(packageFolder(), SOLSER, VEZA_), QStringList(u"12345"_s));
}

TEST(WorkerScreen, NothingIsDeletedOutOfSight)
{
    WorkerFolder folder;
    for (int unit = 100; unit < 150; ++unit)
        folder.addUnit(u"00%1"_s.arg(unit), u"Bar", u"Bor", u"12345");
    const qsizetype before = folder.column(ROBS_).size();
    const ScriptedBoxes boxes;
    const auto rowsIn = [](const QWidget& window) {
        return dynamic_cast<windows::BrowseView*>(window.findChildren<QAbstractScrollArea*>().value(0));
    };
    const auto scrollAway = [&](const QWidget& window) {
        QScrollBar& bar = *rowsIn(window)->verticalScrollBar();
        bar.setValue(bar.maximum());
    };
    const auto stillThere = [&](const QWidget& window) { EXPECT_EQ(rowsIn(window)->count(), before + 1); };
    WindowSteps steps{{.window = list, .keys = u"n"_s},
                      {.window = list, .look = scrollAway, .keys = u"d"_s},
                      {.window = list, .look = stillThere, .keys = u"d{Esc}"_s}};
    COMPANY_PACKAGE_VIEW(collectorEdition);
    EXPECT_EQ(folder.column(ROBS_).size(), before);
}

TEST(WorkerScreen, EachExtractTakesItsOwnRows)
{
    WorkerFolder folder;
    folder.addUnit(u"00050", u"Bar", u"Bor", u"12345");
    const ScriptedBoxes boxes;
    // Each time from the third row: the machine 00005 at Zlatna in Niš.
    WindowSteps steps{{.window = u"( 6 ) "_s, .keys = u"{Down}{Down}o"_s},
                      {.window = u"( 4 ) *"_s, .keys = u"a{Down}{Down}c"_s},
                      {.window = u"( 3 ) *"_s, .keys = u"a{Down}{Down}y"_s},
                      {.window = u"( 5 ) *"_s, .keys = u"a{Down}{Down}u"_s},
                      {.window = u"( 1 ) *"_s, .keys = u"{Esc}"_s}};
    COMPANY_PACKAGE_VIEW(collectorEdition);
}

TEST(WorkerScreen, ATechnicianWritesOnlyServiceLines)
{
    const WorkerFolder folder;
    const QByteArray before = folder.read(u"RODUZUVE/SOLVAR.DBF"_s);
    const ScriptedBoxes boxes;
    WindowSteps steps{
        {.window = list, .picture = u"worker-screen-service"_s, .keys = u"ndeb{Insert}{Delete}{Tab}{F2}{F10}"_s},
        {.window = list, .click = u"Enter data in the service book"_s},
        {.window = u"ARCHIVE SERVICE CARD OF UNIT 00012"_s, .keys = u"{Insert}{Esc}"_s},
        {.window = list, .keys = u"{Esc}"_s}};
    COMPANY_PACKAGE_VIEW(serviceEdition);
    EXPECT_EQ(folder.read(u"RODUZUVE/SOLVAR.DBF"_s), before);
    EXPECT_EQ(columnOf(packageFolder(), SOLSER, ROBS_), QStringList(u"00012"_s));
}

TEST(WorkerScreen, APackageThatIsMissingBusyOrEmpty)
{
    const ProgramFolder folder;
    ScriptedBoxes boxes;
    boxes.expect(u"Company package is not forming"_s);
    COMPANY_PACKAGE_VIEW(collectorEdition);

    ASSERT_TRUE(files::makeFolder(packageFolder()) && tables::createTable(packageFolder(), SOLVAR));
    {
        const tables::Table elsewhere(packageFolder(), SOLVAR);
        boxes.expect(u"SOLVAR.DBF"_s);
        COMPANY_PACKAGE_VIEW(collectorEdition);
    }
    WindowSteps steps{{.window = u"( 0 ) "_s, .keys = u"nedsxocyu"_s}, {.window = u"( 0 ) *"_s, .keys = u"{Esc}"_s}};
    COMPANY_PACKAGE_VIEW(collectorEdition);
    EXPECT_EQ(columnOf(packageFolder(), SOLVAR, ROBS_), QStringList());
}
