// The main window: folders, views, and what it remembers.
#include "apps/galvina/organizer/organizer_for_tests.h"
#include "platform/modal/open_windows.h"
#include "platform/programs/starter.h"
#include "testing/picture.h"
#include "testing/window_steps.h"

#include <QComboBox>
#include <QDockWidget>
#include <QMenu>
#include <QScopeGuard>
#include <QTabWidget>
#include <QToolButton>

namespace galvina {
namespace {

using Browsing = OrganizerTest;

TEST_F(Browsing, ShowsAFolderOrAllImagesBelowItAndFollowsChanges)
{
    for (const QString& name : {u"p10.jpg"_s, u"p9.JPG"_s, u"2012/deep/c.png"_s, u"2012/notes.txt"_s})
        photos.write(name, "x");
    QFile::link(photos.path(), photos / u"2012/loop"_s);
    start();
    EXPECT_EQ(listed(), u"2012 p9.JPG p10.jpg"_s);
    EXPECT_EQ(window().folders().selectedPath(), photos.path());

    run(act_Subfolders);
    EXPECT_EQ(listed(), u"p9.JPG p10.jpg 2012/deep/c.png"_s);
    EXPECT_EQ(window().panels().Bar_Folders->windowTitle(), u"[Files]"_s);
    run(act_Subfolders);
    EXPECT_EQ(window().scan().Files().size(), 2);

    select({u"p10.jpg"_s});
    photos.write(u"p1.jpg"_s, "x");
    EXPECT_TRUE(soon([&] { return listed() == u"2012 p1.jpg p9.JPG p10.jpg"_s; }));
    EXPECT_EQ(list().selectedPaths(), QStringList{photos / u"p10.jpg"_s});

    select({u"2012"_s});
    key(Qt::Key_Return);
    EXPECT_TRUE(soon([&] { return list().folder() == photos / u"2012"_s; }));
    EXPECT_EQ(window().folders().selectedPath(), photos / u"2012"_s);
    EXPECT_EQ(window().options().History, QStringList({photos / u"2012"_s, photos.path()}));

    boxes.expect(u"File not found: "_s + photos / u"2012/gone"_s);
    QComboBox& path = *window().panels().ComboBoxPath;
    path.setFocus();
    path.setEditText(u"gone"_s);
    key(Qt::Key_Return);
    EXPECT_TRUE(soon([&] { return boxes.finished(); }));
    EXPECT_EQ(list().folder(), photos / u"2012"_s);
    EXPECT_TRUE(soon([&] { return path.currentText().endsWith(u"2012"_s); }));

    path.setFocus();
    path.setEditText(photos.path());
    key(Qt::Key_Return);
    EXPECT_TRUE(soon([&] { return list().folder() == photos.path(); }));

    EXPECT_TRUE(QDir(photos / u"2012"_s).removeRecursively()); // the field still offers it
    boxes.expect(u"File not found: "_s + photos / u"2012"_s, 1, [] { QCoreApplication::processEvents(); });
    path.setFocus();
    path.setEditText(photos / u"2012"_s);
    key(Qt::Key_Return);
    EXPECT_TRUE(soon([&] { return boxes.finished(); }));
}

// The tree's line for a folder that stands where the user opened it, which may be in several places.
QTreeWidgetItem* lineAt(const FolderTree& tree, const QStringList& captions)
{
    QTreeWidgetItem* line = tree.invisibleRootItem();
    for (const QString& caption : captions) {
        int i = 0;
        while (i < line->childCount() && line->child(i)->text(0) != caption)
            ++i;
        if (!(line = line->child(i)))
            return nullptr;
    }
    return line;
}

TEST_F(Browsing, TheFolderThatIsClickedInTheTreeStaysWhereItIs)
{
    const TemporaryFolder home;
    const QByteArray before = qgetenv("HOME");
    qputenv("HOME", home.path().toUtf8());
    const auto restore = qScopeGuard([&] { qputenv("HOME", before); });
    for (int i = 0; i < 300; ++i)
        ASSERT_TRUE(QDir(home.path()).mkpath(u"folder %1/below/deep"_s.arg(i)));
    ASSERT_TRUE(QDir(home.path()).mkpath(u"Desktop/photos"_s));
    start();
    window().scan().SetFolder_Browise(home.path());
    FolderTree& tree = window().folders();
    const auto line = [&](const QString& name) { return lineAt(tree, {u"Home"_s, name}); };
    ASSERT_TRUE(soon([&] { return line(u"folder 299"_s); }));

    const QPoint desktop = tree.visualItemRect(line(u"Desktop"_s)).center();
    QTest::mouseClick(tree.viewport(), Qt::LeftButton, {}, desktop);
    EXPECT_TRUE(soon([&] { return list().folder() == home / u"Desktop"_s; }));
    EXPECT_EQ(tree.selectedItems(), QList{line(u"Desktop"_s)});
    EXPECT_EQ(tree.itemAt(desktop), line(u"Desktop"_s));

    // A folder that is opened above the selected one opens downwards.
    tree.setCurrentItem(line(u"folder 5"_s));
    const QRect opened = tree.visualItemRect(line(u"folder 2"_s));
    tree.expandItem(line(u"folder 2"_s));
    EXPECT_TRUE(soon([&] { return line(u"folder 2"_s)->childCount() == 1; }));
    EXPECT_EQ(tree.visualItemRect(line(u"folder 2"_s)), opened);

    // One key opens one level, however much lies below.
    tree.setCurrentItem(line(u"folder 1"_s));
    QTest::keyClick(&tree, Qt::Key_Asterisk);
    EXPECT_TRUE(soon([&] { return line(u"folder 1"_s)->childCount() == 1; }));
    EXPECT_FALSE(line(u"folder 1"_s)->child(0)->isExpanded());

    // What others have changed is seen when the user comes back, or by F5.
    ASSERT_TRUE(QDir(home / u"folder 1"_s).removeRecursively());
    ASSERT_TRUE(QDir(home.path()).mkpath(u"new"_s));
    run(act_file_refresh);
    EXPECT_TRUE(soon([&] { return line(u"new"_s) && !line(u"folder 1"_s); }));
    EXPECT_TRUE(soon([&] { return list().folder() == home.path(); }));
}

TEST_F(Browsing, AClickThatArrivesAfterTheWindowHasClosedDoesNothing)
{
    windows::guardInput(); // as every program at its start
    photos.write(u"a.jpg"_s, "x");
    start();
    select({u"a.jpg"_s});
    QPoint button;
    for (const QToolButton* tool : window().findChildren<QToolButton*>()) {
        if (tool->defaultAction() == &window().action(act_ed_Delete) && tool->isVisible())
            button = tool->mapTo(&window(), tool->rect().center());
    }
    ASSERT_FALSE(button.isNull());
    boxes.expect(u"DELETE 1"_s, 2);
    QTest::mouseClick(window().windowHandle(), Qt::LeftButton, {}, button);
    window().close();
    QTest::mouseClick(window().windowHandle(), Qt::LeftButton, {}, button); // a box would be one too many
}

TEST_F(Browsing, FolderViewFavoritesAndBarsSurviveARestart)
{
    rig::makePhoto(photos / u"00123-20121107.JPG"_s, {320, 240}, {u"-Make=Nadir"_s, u"-Model=N 70"_s});
    rig::makePhoto(photos / u"DSCN0789.JPG"_s, {240, 320});
    photos.write(u"Archive/notes.txt"_s, "x");
    start();
    select({u"00123-20121107.JPG"_s});
    for (const auto& [act, name] : {std::pair(act_view_report, u"report"_s), {act_view_list, u"list"_s}}) {
        run(act);
        QCoreApplication::processEvents();
        savePicture(window(), u"photo-main-"_s + name);
    }
    run(act_view_thumbs);
    run(act_file_Favorites_Add);
    window().panels().Bar_Preview->close();
    window().menus().Toolbars->actions().last()->trigger();

    start(false);
    EXPECT_EQ(list().folder(), photos.path());
    EXPECT_EQ(list().viewStyle(), ViewStyle::Thumbnails);
    EXPECT_EQ(window().menus().Favorites->actions().first()->text(), photos.path());
    EXPECT_TRUE(window().status().isHidden());
    EXPECT_TRUE(window().panels().Bar_Preview->isHidden());
    EXPECT_FALSE(window().panels().Bar_Folders->isHidden());
}

TEST_F(Browsing, ALanguageFileChangesTheCaptionsButNoData)
{
    program.write(u"Language/Test.lng"_s, "[Language]\nName=Srpski\n[Texts]\nOpen Folder=Otvori fasciklu\n"
                                          "Files=Datoteke\nEditor=Uređivanje\n");
    start();
    window().options().Favorites = {u"Files"_s};
    window().Init_FormList();
    const auto choose = [&](int language) {
        window().menus().Language->actions().at(language)->trigger();
        QCoreApplication::processEvents();
        return QStringList{window().action(act_file_open_folder).text(), window().action(act_struct_Files).text(),
                           window().panels().PAGES_VIEWER->tabText(1), window().menus().Favorites->actions()[0]->text()}
            .join(u'|');
    };
    EXPECT_EQ(choose(1), u"Otvori fasciklu|[Datoteke]|Uređivanje|Files"_s);
    EXPECT_EQ(choose(0), u"Open Folder|[Files]|Editor|Files"_s);
}

TEST_F(Browsing, NoActionIsLeftWithoutItsWorkByMistake)
{
    start(false);
    EXPECT_FALSE(window().menus().History->menuAction()->isEnabled()) << "it has no entry yet";
    QStringList greyed;
    for (int act = 0; act <= act_help_About; ++act) {
        if (const QAction& action = window().action(Act(act)); action.isVisible() && !action.isEnabled())
            greyed += action.text();
    }
    EXPECT_EQ(greyed.join(u'|').toStdString(), "Go Back|Print...|Print Image|Files Filters|Visit Homepage|"
                                               "Send Suggestion|Tell a Friend|Visit Forum|Check New Version");
}

TEST_F(Browsing, HelpOpensItsPageOrSaysThatItIsMissing)
{
    start();
    programs::StartRecorder started;
    boxes.expect(u"File not found"_s);
    run(act_help_Help);
    program.write(u"Galvina.html"_s, "x");
    run(act_help_Help);
    ASSERT_EQ(started.starts.size(), 1U);
    EXPECT_TRUE(started.starts[0].arguments.value(0).endsWith(u"Galvina.html"_s));

    WindowSteps steps{{.window = "Morvel Galvina 1.01 Beta 1 - About", .picture = "photo-about", .keys = "{Esc}"}};
    run(act_help_About);
}

} // namespace
} // namespace galvina
