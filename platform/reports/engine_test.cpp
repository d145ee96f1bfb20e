// The engine is judged by what pdftotext reads in its pages.
#include "platform/reports/report_for_tests.h"
#include "platform/text/clock.h"

#include <QImage>
#include <QRegularExpression>

using namespace reports;
using Engine = report_test::Report;

namespace {

const QByteArray columns = R"(
  <column head="No.">{{row}}</column>
  <column head="Name" total="Total: {{count}}">{{name_}}</column>
  <column over="Money" head="IN" total="sum">{{IN_}}</column>
  <column over="Money" head="Left" total="sum">{{IN_ - OUT_}}</column>
  <column head="%" total="{{percent OUT_ IN_}}">{{percent OUT_ IN_}}</column>)";

QByteArray report(const QByteArray& content)
{
    return "<report>" + content + "</report>";
}

} // namespace

TEST_F(Engine, printsEachRowOnceWithHeadsAndNumbersOnEveryPage)
{
    constexpr int count = 300;
    for (int row = 1; row <= count; ++row)
        add(u"R%1x "_s.arg(row) + u"Đurđevak čaša žšć "_s.repeated(row % 7), row * 10, row % 2 ? 0 : 100'000);
    values[u"Title"_s] = u"Рачун Ђорђе"_s;
    const PrintedReport pdf = print(report("<start><h2>{{TITLE}}{{unset}}</h2></start><header>Again {{title}}</header>"
                                           "<footer>Page {{page}} of {{pages}}</footer>"
                                           + columns));

    ASSERT_GT(pdf.pages.size(), 4);
    QStringList seen, wanted;
    for (const auto& match : QRegularExpression(uR"(R\d+x)"_s).globalMatch(pdf.text()))
        seen += match.captured();
    for (int row = 1; row <= count; ++row)
        wanted += u"R%1x"_s.arg(row);
    EXPECT_EQ(seen, wanted);
    for (int page = 0; page < pdf.pages.size(); ++page) {
        const QStringList lines = pdf.pages[page].split(u'\n');
        EXPECT_EQ(lines.first(), page ? u"Again Рачун Ђорђе"_s : u"Рачун Ђорђе"_s);
        EXPECT_EQ(lines.value(2), u"No. Name IN Left %"_s);
        EXPECT_TRUE(lines.value(3).contains(u" R"_s)) << "a row was split on page " << page;
        EXPECT_EQ(lines.last(), u"Page %1 of %2"_s.arg(page + 1).arg(pdf.pages.size()));
    }
    EXPECT_TRUE(pdf.hasLine({"8 R8x Đurđevak čaša žšć", "0.80", "-999.20", "125,000.00"}));
    EXPECT_TRUE(pdf.hasLine({"Total: 300", "4,515.00", "-145,485.00", "3,322.26"}));
    EXPECT_EQ(pdf.text().count(u"Total"_s), 1);
}

TEST_F(Engine, groupsNestAndAreNeverSorted)
{
    add(u"a"_s, 100, 0, u"One"_s, u"Niš"_s);
    add(u"b"_s, 200, 0, u"One"_s, u"Niš"_s);
    add(u"c"_s, 400, 0, u"Two"_s, u"Niš"_s);
    add(u"d"_s, 800, 0, u"Two"_s, u"Bor"_s); // the same firm in another city is another group
    add(u"e"_s, 1600, 0, u"One"_s, u"Niš"_s);
    const PrintedReport pdf = print(report(R"(
        <group by="CITY_">City {{CITY_}} {{sum IN_}}</group><group by="firm_">Firm {{FIRM_}}</group>
        <column head="No." total="Sum">{{row}}</column><column head="IN" total="sum">{{IN_}}</column>)"));
    EXPECT_EQ(pdf.text().replace(u'\n', u'|').toStdString(),
              "No. IN|City Niš 7.00|Firm One|1 1.00|2 2.00|Sum 3.00|Firm Two|1 4.00|Sum 4.00|"
              "All together - Sve ukupno: City Niš 7.00|Sum 7.00|"
              "City Bor 8.00|Firm Two|1 8.00|Sum 8.00|City Niš 16.00|Firm One|1 16.00|Sum 16.00|"
              "All together - Sve ukupno|Sum 31.00");
}

// Groups of every length meet the end of a page in every way.
TEST_F(Engine, headingsTotalsAndSignaturesStayWithTheirRows)
{
    for (int group = 1; group <= 45; ++group) {
        for (int row = 0; row < group; ++row)
            add(u"item"_s, 100, 0, u"G%1"_s.arg(group));
    }
    const PrintedReport pdf = print(report(R"(<group by="FIRM_">Heading {{FIRM_}}</group>
        <column head="Name" total="Total {{count}}">{{NAME_}} {{FIRM_}}</column>
        <end for="group"><p>Signed {{FIRM_}}</p></end>)"));
    for (const QString& page : pdf.pages) {
        const QStringList lines = page.split(u'\n');
        const QString group = lines.value(2).section(u' ', 1);
        EXPECT_EQ(lines.value(2), u"item "_s + group);
        const bool began = pdf.pages.indexOf(page) + 1 > pdf.pageOf(lines.value(2));
        EXPECT_EQ(lines.value(1), u"Heading "_s + group + (began ? u" (continued)"_s : QString()));
        EXPECT_FALSE(lines.last().startsWith(u"Heading"_s));
        EXPECT_TRUE(page == pdf.pages.last() || !lines.last().startsWith(u"Total"_s));
    }
    EXPECT_TRUE(pdf.text().contains(u"(continued)"_s));
    EXPECT_EQ(pdf.text().count(u"Signed"_s), 45);
    EXPECT_TRUE(pdf.hasLine({"Total 1,035"}));
}

TEST_F(Engine, aSheetForOnePartnerDoesNotShowTheSumOfAll)
{
    add(u"a"_s, 100, 0, u"One"_s);
    add(u"b"_s, 200, 0, u"Two"_s);
    for (int row = 0; row < 60; ++row)
        add(u"c"_s, 1, 0, u"Two"_s);
    const PrintedReport pdf = print(report(R"(<start for="group">For {{FIRM_}}</start><header>Next page</header>
        <footer>Page {{page}} of {{pages}}</footer>
        <group by="FIRM_" page="new">{{FIRM_}}</group><end for="group">Signed {{FIRM_}}</end>)"
                                           + columns));
    QStringList tops, feet;
    for (const QString& page : pdf.pages) {
        tops += page.section(u'\n', 0, 0);
        feet += page.section(u'\n', -1);
    }
    EXPECT_EQ(feet, QStringList({"Page 1 of 1", "Page 1 of 2", "Page 2 of 2", "Page 1 of 1"}));
    EXPECT_EQ(tops, QStringList({"For One", "For Two", "Next page", "Next page"}));
    EXPECT_EQ(pdf.pageOf(u"Signed One"_s), 1);
    EXPECT_EQ(pdf.pageOf(u"Signed Two"_s), 3);
    EXPECT_EQ(pdf.pageOf(u"Total: 62 3.60"_s), 4);
}

TEST_F(Engine, noRowsGiveOnePageWithHeadsAndZeros)
{
    const PrintedReport pdf = print(report("<group by='FIRM_'>{{FIRM_}}</group><end>End {{sum IN_}}</end>" + columns));
    EXPECT_EQ(pdf.pages, QStringList{u"Money\nNo. Name IN Left %\nTotal: 0 0.00 0.00 0.00\nEnd 0.00"_s});
}

TEST_F(Engine, largeNumbersAreExactAndNeverBroken)
{
    for (int row = 0; row < 3; ++row)
        add(QString(200, u'W'), -3'002'399'751'580'331, 1);
    const PrintedReport pdf =
        print(report("<column head='Name'>{{NAME_}}</column><column head='Date'>{{DATE_}}</column>"
                     + QByteArray("<column head='IN' total='sum'>{{IN_}}</column>").repeated(6)));
    EXPECT_EQ(pdf.text().count(u"-30,023,997,515,803.31"_s), 18);
    EXPECT_EQ(pdf.text().count(u"-90,071,992,547,409.93"_s), 6); // a double cannot hold it
    EXPECT_EQ(pdf.text().count(u"09.03.2024"_s), 3);
    EXPECT_EQ(pdf.text().count(u'W'), 600);

    ASSERT_TRUE(load(report(QByteArray("<column>{{IN_}}</column>").repeated(30))));
    EXPECT_FALSE(engine->PrepareReport());
    EXPECT_EQ(error(), u"the columns do not fit on the page"_s);
}

TEST_F(Engine, valuesAreNeverMarkupAndOnlyTheTwoPicturesAreRead)
{
    QImage picture(40, 20, QImage::Format_RGB32);
    picture.fill(Qt::red);
    ASSERT_TRUE(picture.save(folder / u"secret.bmp"_s));
    const QString hostile = u"<img src='%1'/>{{page}}&amp;"_s.arg(folder / u"secret.bmp"_s);
    add(u"<b>{{IN_}}</b>\r\nnext"_s);
    values[u"x"_s] = hostile;
    const QByteArray path = (folder / u"secret.bmp"_s).toUtf8();
    const QByteArray content = report("<start><img src='logo'/><p>{{x}}</p><p>{{NAME_}}</p><table background='" + path
                                      + "'><tr><td>less &lt; more</td></tr></table></start><column>{{NAME_}}</column>");
    const auto showsPicture = [](const PrintedReport& pdf) {
        QFile file(pdf.file);
        return file.open(QIODevice::ReadOnly) && file.readAll().contains("/Width 40");
    };

    const PrintedReport pdf = print(content);
    EXPECT_TRUE(pdf.hasLine({hostile}));
    EXPECT_TRUE(pdf.hasLine({"less < more"}));
    EXPECT_EQ(pdf.text().count(u"<b>{{IN_}}</b> next"_s), 2);
    EXPECT_FALSE(showsPicture(pdf));

    pictures[u"logo"_s] = folder / u"secret.bmp"_s;
    EXPECT_TRUE(showsPicture(print(content)));
}

TEST_F(Engine, aBrokenTemplateIsNamedWithFileLineAndReason)
{
    folder.write(u"REPORT/wrong.part"_s, "<part>\n\n<column>{{NO_}}</column></part>");
    folder.write(u"REPORT/self.part"_s, "<part><include file='self.part'/></part>");
    folder.write(u"outside.part"_s, "<part><column/></part>");
    const std::pair<QByteArray, const char*> cases[] = {
        {"", "test.fr3, line 1: "},
        {QByteArray("\x1f\x8b\x08\0binary", 10), "test.fr3, line 1: "},
        {"<report>\n<column>\n</report>", "test.fr3, line 3: "},
        {"<other/>", "must hold one <report>"},
        {"<!DOCTYPE a [<!ENTITY b 'c'>]><report/>", "DOCTYPE"},
        {report("\n<column>{{ULAZ_}}</column>"), "test.fr3, line 2: unknown field ULAZ_"},
        {report("<include file='wrong.part'/>"), "wrong.part, line 3: unknown field NO_"},
        {report("<include file='none.part'/>"), "none.part cannot be read"},
        {report("<include file='../outside.part'/>"), "not the bare name"},
        {report("<include file='self.part'/>"), "nested too deeply"},
        {report("<column totl='sum'/>"), "has no attribute totl"},
        {report("<column>{{IN_ + NAME_}}</column>"), "NAME_ is no number"},
        {report("<column>{{IN_ -}}</column>"), "a name is missing"},
        {report("<column>{{IN_ OUT_}}</column>"), "not understood"},
        {report("<column>{{sum IN_}}</column>"), "a row has no sums"},
        {report("<column>{{page}}</column>"), "cannot stand here"},
        {report("<column>{{IN_</column>"), "{{ without }}"},
        {report("<start><img src='/etc/x.png'/></start>"), "the only pictures"},
        {report("<start><link href='x'/></start>"), "unknown element <link>"},
        {report("<start for='group'/><group by='FIRM_'/><column/>"), "without a <group page"},
        {report(""), "no <column>"},
    };
    for (const auto& [content, reason] : cases) {
        EXPECT_FALSE(load(content)) << content.toStdString();
        EXPECT_TRUE(error().contains(QLatin1String(reason))) << error().toStdString() << " lacks " << reason;
        EXPECT_FALSE(engine->PrepareReport());
    }
}

TEST_F(Engine, ownValuesCaptionsAndExport)
{
    add(u"a"_s, 100, 0, u"One"_s);
    add(u"b"_s, 200, 0, u"Two"_s);
    values = {{u"x"_s, u"program"_s}, {u"y"_s, money(123'450)}};
    folder.write(u"words.frc"_s, "all = Збир\r\n");
    ASSERT_TRUE(load(report("<start>{{x}} {{y}} {{z}} {{today}}</start><group by='FIRM_'/>" + columns)));
    EXPECT_FALSE(engine->LoadLangRes(u"none.frc"_s));
    EXPECT_TRUE(engine->LoadLangRes(u"words.frc"_s));
    engine->SetVariable(u"X"_s, u"own"_s).AddVariable(u"any"_s, u"y"_s, 1).DeleteVariable(u"Y"_s);
    EXPECT_EQ(engine->GetVariable(u"x"_s).text(), u"own"_s);

    const text::TestClock clock(QDateTime({2025, 1, 2}, {9, 0}));
    engine->DoExport(u"out.pdf"_s);
    const PrintedReport pdf = PrintedReport::read(folder / u"out.pdf"_s);
    EXPECT_TRUE(pdf.hasLine({"own 1,234.50 02.01.2025"}));
    EXPECT_TRUE(pdf.hasLine({"Збир"}));

    EXPECT_FALSE(engine->SetTitle(u"x"_s));
    EXPECT_EQ(error(), u"SetTitle: not supported"_s);
    engine->ClearDataSets().ShowPreparedReport();
    EXPECT_EQ(error(), u"no report is prepared"_s);
}
