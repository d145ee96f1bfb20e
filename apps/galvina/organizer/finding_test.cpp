// The trees and the search, in the running program.
#include "apps/galvina/organizer/organizer_for_tests.h"
#include "testing/picture.h"
#include "testing/window_steps.h"

#include <QCheckBox>
#include <QComboBox>
#include <QMenu>
#include <QTabWidget>

namespace galvina {
namespace {

class Finding : public OrganizerTest {
protected:
    void SetUp() override
    {
        QDir(photos.path()).mkdir(u"sub"_s);
        const auto make = [this](const QString& name, const QString& camera, int year, const QString& city) {
            rig::makePhoto(
                photos / name, {64, 48},
                {u"-Make="_s + camera, u"-DateTimeOriginal=%1:11:07 14:05:00"_s.arg(year), u"-IPTC:City="_s + city});
        };
        make(u"a.jpg"_s, u"Orbis"_s, 2012, u"Ruma"_s);
        make(u"b.jpg"_s, u"Nadir"_s, 2012, u"Bor"_s);
        make(u"c.jpg"_s, u"Nadir"_s, 2013, u"Ruma"_s);
        make(u"sub/d.jpg"_s, u"Nadir"_s, 2012, u"Ruma"_s);
        start();
    }

    QTreeWidget& tree(const QString& name = u"TREE_STR"_s) const { return *window().findChild<QTreeWidget*>(name); }

    static QString topNodes(const QTreeWidget& tree)
    {
        QStringList texts;
        for (int i = 0; i < tree.topLevelItemCount(); ++i)
            texts += tree.topLevelItem(i)->text(0);
        return texts.join(u'|');
    }

    void click(QTreeWidgetItem* node) const
    {
        QTreeWidget& view = *node->treeWidget();
        view.scrollToItem(node);
        const QPoint besideText(view.viewport()->width() - 4, view.visualItemRect(node).center().y());
        QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, besideText);
        QCoreApplication::processEvents();
    }

    static QCheckBox& box(QWidget& dialog, const QString& caption)
    {
        const auto all = dialog.findChildren<QCheckBox*>();
        return **std::ranges::find(all, caption, &QCheckBox::text);
    }
};

TEST_F(Finding, AClickInTheStructureTreeListsExactlyItsPhotos)
{
    const QString mask = u"<Make>\\<YYYY>"_s;
    window().scan().showTree(ScanView::Structure, mask);
    ASSERT_EQ(topNodes(tree()), u"Nadir|Orbis"_s);
    EXPECT_EQ(result(), u"Build Tree... OK (Total: 3)"_s);
    click(tree().topLevelItem(0));
    EXPECT_EQ(listed(), u"b.jpg c.jpg"_s);
    click(tree().topLevelItem(0)->child(0));
    EXPECT_EQ(listed(), u"b.jpg"_s);
    savePicture(window(), u"photo-structure"_s);

    run(act_Subfolders);
    window().scan().showTree(ScanView::Structure, mask);
    EXPECT_EQ(listed(), u"b.jpg sub/d.jpg"_s); // the node is still chosen

    // A photo that the program has renamed is not lost to the tree.
    select({u"b.jpg"_s});
    window().panels().edMaskRename->setEditText(u"<City>"_s);
    run(act_List_Rename);
    EXPECT_EQ(listed(), u"Bor.jpg sub/d.jpg"_s);
    click(tree().topLevelItem(0));
    EXPECT_EQ(listed(), u"Bor.jpg c.jpg sub/d.jpg"_s);

    // Nor one whose name was typed in the list.
    select({u"c.jpg"_s});
    list().setFocus();
    list().editName();
    type(u"Ruma"_s);
    key(Qt::Key_Return);
    ASSERT_TRUE(soon([&] { return photos.has(u"Ruma.jpg"_s); }));
    click(tree().topLevelItem(0)->child(1));
    EXPECT_EQ(listed(), u"Ruma.jpg"_s);
}

TEST_F(Finding, TheCalendarFollowsItsMenuAndTheFolder)
{
    QTreeWidget& calendar = tree(u"TREE_CAL"_s);
    QTabWidget& tabs = *window().panels().PAGES_TREE;
    window().menus().Calendar->actions()[1]->trigger();
    ASSERT_TRUE(soon([&] { return topNodes(calendar) == u"2012|2013"_s; }));
    click(calendar.topLevelItem(1));
    EXPECT_EQ(listed(), u"c.jpg"_s);
    list().showFiles({}); // as after a search
    click(calendar.topLevelItem(1));
    EXPECT_EQ(listed(), u"c.jpg"_s);

    run(act_Subfolders);
    tabs.setCurrentIndex(2);
    click(calendar.topLevelItem(1));
    select({u"c.jpg"_s});
    run(act_Edit_SaveTag);
    EXPECT_EQ(listed(), u"c.jpg"_s) << "the branch is still shown";
    EXPECT_EQ(list().GetSelectedCount(), 1);

    window().scan().showFolders(false);
    EXPECT_EQ(listed(), u"sub a.jpg b.jpg c.jpg"_s);
    window().scan().SetFolder_Browise(photos / u"sub"_s);
    tabs.setCurrentIndex(2);
    QCoreApplication::processEvents();
    EXPECT_EQ(topNodes(calendar), u"2012|2013"_s) << "a tab reads nothing";
    click(calendar.topLevelItem(0));
    EXPECT_EQ(topNodes(calendar), u"2012"_s);
    EXPECT_EQ(listed(), u"sub/d.jpg"_s);
}

TEST_F(Finding, WhatKeepsATreeFromBeingBuiltIsTold)
{
    boxes.expect(u"Bad Mask"_s);
    window().scan().showTree(ScanView::Structure, u"<>"_s);

    program.write(u"list"_s, "a file in the place of the folder");
    boxes.expect(u"Can not open: Files-list Database!"_s);
    window().scan().showTree(ScanView::Structure, u"<Make>"_s);
    EXPECT_EQ(topNodes(tree()), QString());

    ASSERT_TRUE(QFile::remove(program / u"list"_s));
    photos.write(u"broken/x.jpg"_s, "no photo");
    window().scan().SetFolder_Browise(photos / u"broken"_s);
    EXPECT_EQ(result(), u"Build Tree... 0 done, 1 failed"_s);
}

TEST_F(Finding, TheSearchStartsFromTheFocusedPhotoAndRemembersItsConditions)
{
    select({u"a.jpg"_s});
    const auto page = [](QWidget& dialog, int index) { dialog.findChild<QTabWidget*>()->setCurrentIndex(index); };
    {
        WindowSteps steps{{.window = "Search",
                           .picture = "photo-search",
                           .look =
                               [&](QWidget& dialog) {
                                   box(dialog, u"File Date between"_s).click();
                                   box(dialog, u"EXIF Date between"_s).click();
                                   EXPECT_FALSE(box(dialog, u"File Date between"_s).isChecked());
                                   box(dialog, u"City"_s).click();
                                   page(dialog, 1);
                               }},
                          {.window = "Search", .picture = "photo-search-tags", .click = "Start Search"}};
        key(Qt::Key_F, Qt::ControlModifier);
    }
    EXPECT_EQ(listed(), u"a.jpg sub/d.jpg"_s);
    EXPECT_EQ(result(), u"Found: 2"_s);
    EXPECT_EQ(list().selectedPaths(), QStringList());

    boxes.expect(u"Bad Search Path."_s);
    WindowSteps steps{{.window = "Search",
                       .look =
                           [&](QWidget& dialog) {
                               EXPECT_TRUE(box(dialog, u"EXIF Date between"_s).isChecked());
                               EXPECT_TRUE(box(dialog, u"City"_s).isChecked());
                               dialog.findChild<QComboBox*>(u"ed_SearchPath"_s)->setEditText(u" "_s);
                           },
                       .click = "Start Search"},
                      {.window = "Search", .keys = "{Esc}"}};
    run(act_File_Search);
    EXPECT_EQ(listed(), u"a.jpg sub/d.jpg"_s);

    click(window().folders().currentItem());
    EXPECT_EQ(listed(), u"sub a.jpg b.jpg c.jpg"_s);
}

} // namespace
} // namespace galvina
