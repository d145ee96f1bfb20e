#include "apps/package/viewer/viewer.h"

#include "apps/package/readings/package_for_tests.h"
#include "apps/package/viewer/package_list.h"
#include "shared/machine_tables/layouts.h"
#include "testing/each_counter_pair.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QLineEdit>

using namespace database;
using namespace package;

TEST(PackageViewer, ShowsTheCardsOfARowAndChangesNothing)
{
    const WorkerFolder folder;
    const QByteArray before = folder.read(u"RODUZUVE/SOLVAR.DBF"_s);
    ScriptedBoxes boxes;
    boxes.expect(u"only applies to electronic counters"_s);
    boxes.expect(u"FIRMIN PAKET ZA ZUDUVEZEA"_s);
    const auto showsAmounts = [](QWidget& window) {
        QStringList texts;
        for (const QLineEdit* field : window.findChildren<QLineEdit*>())
            texts += field->text();
        EXPECT_EQ(texts.join(u' '), u"31.01.2009 07 2 28.02.2009 08:15 PLAY 800.00 300.00 500.00 "
                                    "10.00 500.00 50.00 20.00 450.00 90.00 360.00"_s);
    };
    WindowSteps steps{
        {.window = u"COMPANY PACKAGE FOR RODUZUVES  ( 5 ) "_s, .picture = u"package-viewer"_s, .keys = u"{Tab}"_s},
        {.window = u"Counters for Unit"_s, .picture = u"package-counters"_s, .keys = u"9{Enter}9{Enter}{F1}"_s},
        {.window = u"Counters for Unit"_s, .click = u"Profit in period"_s},
        {.window = u"Profit for Unit"_s, .picture = u"package-profit"_s, .look = showsAmounts, .keys = u"{Esc}"_s},
        {.window = u"Counters for Unit"_s, .keys = u"{Esc}"_s},
        {.window = u"COMPANY PACKAGE"_s, .keys = u"{Down}s"_s},
        {.window = u"SERVICE CARD OF UNIT 00005"_s, .keys = u"{Insert}{Esc}"_s},
        {.window = u"COMPANY PACKAGE"_s, .keys = u"{F1}{Esc}"_s}};
    PACKAGE_VIEW(folder.file, u"COMPANY PACKAGE FOR RODUZUVES"_s);
    EXPECT_EQ(folder.read(u"RODUZUVE/SOLVAR.DBF"_s), before);
    EXPECT_EQ(columnOf(packageFolder(), SOLSER, ROBS_), QStringList());
}

TEST(PackageViewer, ShowsEachCounterPair)
{
    const EachCounterPair counters({&accounts::CounterPair::in, &accounts::CounterPair::out});
    EXPECT_EQ(counters.missingIn(packageColumns(CompanyRows::Plain), ZUDUVEZE), "");
}

TEST(PackageViewer, SaysWhyAFileCannotBeShown)
{
    const WorkerFolder folder;
    ScriptedBoxes boxes;
    const WindowSteps noWindow;
    {
        const tables::Table elsewhere(folder.file, tables::Access::Shared);
        boxes.expect(u"SOLVAR.DBF"_s);
        PACKAGE_VIEW(folder.file);
    }
    appendGiven(packageFolder(), SOLSER, {{ROBS_, u"00012"}});
    folder.write(u"RODUZUVE/LINES.INC"_s, folder.read(u"RODUZUVE/SOLSER.DBF"_s));
    folder.write(u"RODUZUVE/CUT.INC"_s, folder.read(u"RODUZUVE/SOLVAR.DBF"_s).left(4000));
    for (const QString& name : {u"LINES.INC"_s, u"CUT.INC"_s, u"GONE.INC"_s}) {
        boxes.expect(name);
        PACKAGE_VIEW(packageFolder() + u'\\' + name);
    }
    ASSERT_TRUE(QFile::remove(files::native(folder.file)));
    boxes.expect(u"[Company package] is not forming"_s);
    PACKAGE_VIEW(folder.file);
}

TEST(PackageViewer, WorksOutThreeColumnsAndMarksCompanyRowsOnlyForTheWorker)
{
    const WorkerFolder folder;
    folder.add({{DAYS_, u"30.50"}, {ZARA1_, u"10.00"}, {PROV0_, u"12.25"}, {PROV1_, u"1.50"}});
    const tables::Row company = folder.row(1), own = folder.row(6);
    const std::vector<windows::BrowseColumn> columns = packageColumns(CompanyRows::Marked);
    ASSERT_EQ(columns.size(), 47u);
    EXPECT_EQ(columns[3].value(own).trimmed(), u"31"_s);
    EXPECT_EQ(columns[43].value(own), u"-2.25"_s);
    EXPECT_EQ(columns[46].value(own), u"-3.75"_s);
    EXPECT_NE(columns[0].colour(company), columns[0].colour(own));
    EXPECT_FALSE(packageColumns(CompanyRows::Plain)[0].colour);
}
