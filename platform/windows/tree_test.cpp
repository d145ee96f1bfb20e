#include "platform/windows/tree.h"

#include "testing/picture.h"

#include <QTest>

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;

namespace windows {
namespace {

TEST(TreeView, MarksSelectsAndLeavesOtherKeysToTheWindow)
{
    TreeView tree;
    const auto company = tree.add(0, u"ŽIVKOVIĆ I SINOVI              20123456"_s, u"11020"_s, u"11022"_s, u"firma"_s);
    const auto city = tree.add(company, u"ČAČAK"_s, u"11020"_s);
    const auto venue = tree.add(city, u"KAFE BAR \"ŽUTI MOST\""_s);
    const auto machine = tree.add(venue, u"[ 00007 ]  SREĆNA SEDMICA 1"_s, u"11020"_s, u"11022"_s, 7);
    tree.add(venue, u"[ 00012 ]  ZLATNA ZVEZDA 3"_s);
    tree.add(city, u"BILIJAR KLUB \"ŠESTICA\""_s);
    const auto other = tree.add(0, u"ĐURIĆ PROMET                   20998877"_s);

    std::vector<TreeView::Node> marked, selected;
    tree.onMark = [&](TreeView::Node node) { marked.push_back(node); };
    tree.onSelect = [&](TreeView::Node node) { selected.push_back(node); };
    tree.resize(532, 400);
    tree.show();
    tree.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&tree));
    tree.setFocus();
    EXPECT_EQ(tree.current(), 0);
    QTest::keyClick(&tree, Qt::Key_Return);
    EXPECT_TRUE(selected.empty());

    // Nothing is expanded: the second key reaches the other company.
    QTest::keyClick(&tree, Qt::Key_Down);
    QTest::keyClick(&tree, Qt::Key_Down);
    EXPECT_EQ(marked, (std::vector{company, other}));
    QTest::keyClick(&tree, Qt::Key_Return);
    EXPECT_EQ(selected, std::vector{other});

    QKeyEvent letter(QEvent::KeyPress, Qt::Key_B, Qt::NoModifier, u"B"_s);
    QCoreApplication::sendEvent(tree.focusProxy(), &letter);
    EXPECT_FALSE(letter.isAccepted());
    EXPECT_EQ(tree.current(), other);

    tree.go(machine);
    EXPECT_EQ(tree.data(tree.current()), 7);
    EXPECT_EQ(tree.parent(machine), venue);
    savePicture(tree, u"tree"_s);

    tree.clear();
    EXPECT_EQ(tree.current(), 0);
    EXPECT_EQ(tree.caption(machine), QString());
}

} // namespace
} // namespace windows
