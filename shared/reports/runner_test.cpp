#include "shared/reports/runner.h"

#include "platform/files/paths.h"
#include "testing/printed_reports.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QFileInfo>

using namespace reports;

namespace {

constexpr tables::Field SUM_{"SUM_"};
constexpr tables::FieldSpec fields[] = {{SUM_, tables::FieldType::Number, 20}};

struct Runner : testing::Test {
    Runner()
    {
        folder.write(u"REPORT/list.fr3"_s,
                     "<report><start>{{naslov}}</start><column total='sum'>{{SUM_}}</column></report>");
        add(2);
        add(1);
    }
    void add(qint64 number)
    {
        tables::Row row = table.blank();
        ASSERT_TRUE(row.setWhole(SUM_, number) && table.append(row));
    }
    void expectBox(const QString& title, const QString& text)
    {
        EXPECT_EQ(boxes.last().title, title);
        EXPECT_EQ(boxes.last().text.toStdString(), text.toStdString());
    }

    ProgramFolder folder;
    PrintedReports printed;
    ScriptedBoxes boxes;
    tables::Table table = tables::Table::inMemory({"LIST.DBF", fields});
};

} // namespace

TEST_F(Runner, previewsOrPrintsTheRowsInTheirOrder)
{
    EXPECT_TRUE(run({.name = u"LIST.FR3"_s, .table = table, .values = {{u"NASLOV"_s, u"Title"_s}}}));
    EXPECT_TRUE(printed.last().previewed);
    EXPECT_EQ(printed.last().text(), u"Title\n2\n1\n3"_s);

    EXPECT_TRUE(run({.name = u"list.fr3"_s, .table = table, .order = table.orderBy("SUM_"), .action = u"stampa"_s}));
    EXPECT_FALSE(printed.last().previewed);
    EXPECT_EQ(printed.last().text(), u"1\n2\n3"_s);
}

TEST_F(Runner, AFirmWritesItsOwnLineAsItLikes)
{
    for (const QByteArray& line : {"B&B Niš, R&amp;D", "B&B Ni\x9A, R&#38;D", "<![CDATA[B&B Niš, R&D]]>"}) {
        folder.write(u"REPORT/list.fr3"_s,
                     "<report><start><p>" + line + "</p></start><column>{{SUM_}}</column></report>");
        EXPECT_TRUE(run({.name = u"list.fr3"_s, .table = table}));
        EXPECT_TRUE(printed.last().text().contains(u"B&B Niš, R&D"_s)) << printed.last().text().toStdString();
    }
}

TEST_F(Runner, everyFailureIsABoxAndNoPreview)
{
    const auto fails = [&](const Report& report) {
        boxes.expect({});
        EXPECT_FALSE(run(report));
    };
    fails({.name = u"none.fr3"_s, .table = table});
    expectBox(u"Nema report fajla:"_s, folder.path() + u"\\REPORT\\none.fr3"_s);

    folder.write(u"REPORT/broken.fr3"_s, "<report>\n<column>{{X_}}</column></report>");
    fails({.name = u"broken.fr3"_s, .table = table, .named = Named::ByName});
    expectBox(u"Greška u obrascu - Fault in the report form:"_s, u"broken.fr3\nbroken.fr3, line 2: unknown field X_"_s);

    const Report list{.name = u"list.fr3"_s, .table = table};
    fails({.name = list.name, .table = table, .action = u"OTHER"_s});
    expectBox(u"Stop"_s, u"Programmer"_s);

    add(9'000'000'000'000'000'000);
    add(9'000'000'000'000'000'000);
    fails(list);
    EXPECT_TRUE(boxes.last().text.contains(u"larger than the program can hold"_s));

    const QString engine = files::native(u"KALDERIX9.DLL"_s);
    ASSERT_TRUE(QFile::remove(engine));
    fails({.name = u"none.fr3"_s, .table = table});
    expectBox(u"Nema programa:"_s, folder.path() + u"\\KALDERIX9.dll"_s);
    EXPECT_TRUE(printed.all().empty());
}

TEST(RunnerWithoutEngine, aFileThatIsNoLibraryOnlyEndsTheReport)
{
    ProgramFolder folder;
    folder.write(QFileInfo(files::native(u"KALDERIX9.DLL"_s)).fileName(), "damaged");
    folder.write(u"REPORT/list.fr3"_s, "<report/>");
    ScriptedBoxes boxes;
    boxes.expect(u"GREŠKA u Report Manageru"_s);
    EXPECT_FALSE(run({.name = u"list.fr3"_s, .table = tables::Table::inMemory({"LIST.DBF", fields})}));
    EXPECT_TRUE(boxes.last().text.startsWith(u"Nema report fajla: KALDERIX9.DLL\n-----"_s));
}
