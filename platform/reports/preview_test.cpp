#include "platform/reports/page_view.h"
#include "platform/reports/report_for_tests.h"
#include "platform/text/clock.h"
#include "testing/window_steps.h"

using namespace reports;
using Preview = report_test::Report;

namespace {

const QByteArray list = R"(<report paper="across" title="List of {{count}}"><start><h2>Machines</h2></start>
  <footer>Page {{page}} of {{pages}}</footer>
  <column head="Name">{{NAME_}}</column><column head="IN" total="sum">{{IN_}}</column></report>)";

PageView& viewOf(QWidget& window)
{
    for (QWidget* child : window.findChildren<QWidget*>()) {
        if (auto* view = dynamic_cast<PageView*>(child))
            return *view;
    }
    throw std::runtime_error("no pages in this window");
}

auto onPage(int page)
{
    return [page](QWidget& window) { EXPECT_EQ(viewOf(window).page() + 1, page); };
}

} // namespace

TEST_F(Preview, turnsPagesZoomsAndWritesThePdf)
{
    for (int row = 0; row < 120; ++row)
        add(u"Čarobni točak %1"_s.arg(row), row * 1000);
    ASSERT_TRUE(load(list));
    boxes.expectPrompt(u"Go to page"_s, {u"3"_s});
    const text::TestClock clock(QDate(2026, 12, 30));
    boxes.expectFile(u"List of 120 30.12.2026.pdf"_s, {});
    boxes.expectFile(u"PDF"_s, folder / u"no/such/folder.pdf"_s);
    boxes.expect(u"PDF is not written"_s);
    boxes.expectFile(u"PDF"_s, folder / u"list.pdf"_s);
    WindowSteps steps{{.window = u"Preview - List of 120"_s,
                       .picture = u"report-preview"_s,
                       .look = onPage(1),
                       .keys = u"{PgDown}"_s},
                      {.look = onPage(2), .keys = u"++"_s},
                      {.look = onPage(2), .keys = u"{End}"_s},
                      {.look = onPage(4), .keys = u"{PgUp}{Home}"_s},
                      {.look = onPage(1), .keys = u"{Ctrl+G}"_s},
                      {.look = onPage(3), .click = u"Whole page"_s},
                      {.look = onPage(3), .keys = QString(u"{Up}"_s).repeated(18)},
                      {.look = onPage(2), .keys = u"{Alt+F}"_s},
                      {.keys = u"{Alt+F}"_s},
                      {.keys = u"{Alt+F}"_s},
                      {.keys = u"{Esc}"_s}};
    engine->ShowReport();
    EXPECT_TRUE(PrintedReport::read(folder / u"list.pdf"_s).hasLine({"Page 4 of 4"}));
}

TEST_F(Preview, theDesignerSavesOnlyWhenAskedTo)
{
    add(u"Amulet"_s, 1000);
    ASSERT_TRUE(load(list));
    boxes.expect(u"Save the changes?"_s, 3);
    boxes.expect(u"Save the changes?"_s, 2);
    {
        WindowSteps steps{{.window = u"Report template"_s, .picture = u"report-designer"_s, .keys = u"x{Esc}"_s},
                          {.window = u"Report template"_s, .keys = u"{Esc}"_s}};
        engine->DesignReport();
    }
    EXPECT_EQ(folder.read(u"REPORT/test.fr3"_s), list);
    {
        WindowSteps steps{{.window = u"Report template"_s, .keys = u"<!-- mine -->{Ctrl+S}{Esc}"_s}};
        engine->DesignReport();
    }
    EXPECT_EQ(folder.read(u"REPORT/test.fr3"_s), "<!-- mine -->" + list);
}
