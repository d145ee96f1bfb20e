#include "platform/windows/tree.h"

#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "testing/window_steps.h"

#include <QTreeWidget>

#include <gtest/gtest.h>

namespace windows {
namespace {

TEST(TreeView, MarksSelectsAndLeavesOtherKeysToTheWindow)
{
    TreeView tree;
    const auto company = tree.add(0, u"ŽIVKOVIĆ I SINOVI              20123456"_s, u"11020"_s, u"11022"_s);
    const auto city = tree.add(company, u"ČAČAK"_s, u"11020"_s);
    const auto venue = tree.add(city, u"KAFE BAR \"ŽUTI MOST\""_s);
    const auto machine = tree.add(venue, u"[ 00007 ]  SREĆNA SEDMICA 1"_s, u"11020"_s, u"11022"_s, 7);
    tree.add(venue, u"[ 00012 ]  ZLATNA ZVEZDA 3"_s);
    tree.add(city, u"BILIJAR KLUB \"ŠESTICA\""_s);
    const auto other = tree.add(0, u"ĐURIĆ PROMET                   20998877"_s);

    std::vector<TreeView::Node> marked, selected;
    tree.onMark = [&](TreeView::Node node) { marked.push_back(node); };
    tree.onSelect = [&](TreeView::Node node) { selected.push_back(node); };
    int reports = 0;
    Form form({.title = u"UNITS IN COMPANY"_s, .cellsWide = 80, .cellsHigh = 20});
    form.add(cells(0.5, 2, 76, 16), tree);
    form.add(Button{.at = cells(17, 2, 13, 2), .caption = u"REPORT"_s, .keys = "Tab", .action = [&] { ++reports; }});
    const WindowSteps steps{
        {.look = [&](QWidget&) { EXPECT_EQ(tree.current(), 0); }, .keys = "{Enter}{Down}{Down}{Enter}{Tab}"},
        {.look =
             [&](QWidget&) {
                 EXPECT_EQ(marked, (std::vector{company, other})); // nothing is expanded
                 EXPECT_EQ(selected, std::vector{other});
                 EXPECT_EQ(reports, 1);
                 tree.go(machine);
                 EXPECT_EQ(tree.data(tree.current()), 7);
                 EXPECT_EQ(tree.parent(machine), venue);
             },
         .keys = "{Left}K"}, // a letter marks nothing
        {.look =
             [&](QWidget&) {
                 EXPECT_EQ(tree.current(), venue);
                 tree.go(machine);
             }},
        {.picture = "tree", .keys = "{Esc}"},
    };
    form.run();

    tree.findChild<QTreeWidget*>()->topLevelItem(0)->setExpanded(false); // by its [-]
    EXPECT_EQ(tree.current(), company) << "what is marked is seen";
    tree.clear();
    EXPECT_EQ(tree.current(), 0);
    EXPECT_EQ(tree.caption(machine), QString());
}

} // namespace
} // namespace windows
