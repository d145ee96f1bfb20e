// Copying, moving, renaming and deleting from the main window.
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/organizer/organizer_for_tests.h"
#include "platform/programs/starter.h"
#include "platform/text/clock.h"
#include "testing/window_steps.h"

#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QDragEnterEvent>
#include <QMenu>
#include <QMimeData>
#include <QScopeGuard>
#include <QScrollBar>

namespace galvina {
namespace {

using FileCommands = OrganizerTest;

WindowStep chooseTarget(const QString& folder, const QString& overwrite)
{
    return {.window = "older...",
            .look =
                [=](QWidget& dialog) {
                    dialog.findChild<QComboBox*>(u"folder"_s)->setEditText(folder);
                    dialog.findChild<QComboBox*>(u"overwrite"_s)->setCurrentText(overwrite);
                },
            .click = "OK"};
}

TEST_F(FileCommands, NoPhotoIsLostToAnotherOfItsNameOrToItself)
{
    photos.write(u"a/x.jpg"_s, "first");
    photos.write(u"b/X.JPG"_s, "second");
    photos.write(u"y.jpg"_s, "third");
    start();
    run(act_struct_Files);
    run(act_edit_Select_All);
    {
        boxes.expect(u"Folder new/all not exists! Do you want to create?"_s);
        WindowSteps steps{chooseTarget(u"new/all"_s, u"Replace"_s)};
        run(act_edit_Move_to_Folder);
    }
    EXPECT_EQ(result(), u"Move... OK (3 done)"_s);
    EXPECT_EQ(photos.read(u"new/all/x.jpg"_s) + photos.read(u"new/all/X_copy_000.JPG"_s), "firstsecond");

    select({u"new/all/y.jpg"_s});
    WindowSteps steps{chooseTarget(photos / u"new/all"_s, u"Replace"_s)};
    run(act_edit_Move_to_Folder);
    EXPECT_EQ(result(), u"Move... 0 done, 1 skipped"_s);
    EXPECT_EQ(photos.read(u"new/all/y.jpg"_s), "third");

    const auto remembers = [](QWidget& dialog) {
        EXPECT_EQ(dialog.findChild<QComboBox*>(u"overwrite"_s)->currentText(), u"Replace"_s);
    };
    WindowSteps next{{.window = "older...", .look = remembers, .keys = "{Esc}"}};
    run(act_edit_Copy_to_Folder);
}

TEST_F(FileCommands, CutAndPasteAsksBeforeReplacingAndTellsWhatFailed)
{
    for (const QString& name : {u"a.jpg"_s, u"b.jpg"_s, u"c.jpg"_s})
        photos.write(name, "new");
    photos.write(u"target/b.jpg"_s, "old");
    start();
    select({u"a.jpg"_s, u"b.jpg"_s, u"c.jpg"_s});
    key(Qt::Key_X, Qt::ControlModifier);
    QFile::remove(photos / u"c.jpg"_s);
    window().scan().SetFolder_Browise(photos / u"target"_s);
    boxes.expect(u"Do you want to REPLACE file"_s, 2);
    boxes.expect(u"c.jpg"_s);
    key(Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(result(), u"Move... 1 done, 1 failed, 1 skipped"_s);
    EXPECT_EQ(listed(), u"target/a.jpg target/b.jpg"_s);
    boxes.expect(u"Do you want to REPLACE file"_s, 2);
    list().onDropped({photos / u"b.jpg"_s}, photos / u"target"_s, true);
    EXPECT_EQ(photos.read(u"target/b.jpg"_s) + photos.read(u"b.jpg"_s), "oldnew");
    EXPECT_FALSE(photos.has(u"a.jpg"_s));
}

TEST_F(FileCommands, TheMenuOfAFolderPastesIntoItAndOpensIt)
{
    photos.write(u"a.jpg"_s, "x");
    photos.write(u"in/b.jpg"_s, "x");
    start();
    select({u"a.jpg"_s});
    run(act_ed_Copy);
    for (const QString& command : {u"Paste"_s, u"Open"_s}) {
        select({u"in"_s});
        QTimer::singleShot(0, &window(), [&command] {
            auto* menu = static_cast<QMenu*>(QApplication::activePopupWidget());
            const QList<QAction*> items = menu->actions();
            menu->setActiveAction(*std::ranges::find(items, command, &QAction::text));
            QTest::keyClick(menu, Qt::Key_Return);
        });
        list().onContextMenu(window().geometry().center(), {});
    }
    EXPECT_EQ(listed(), u"in/a.jpg in/b.jpg"_s);
}

TEST_F(FileCommands, DraggedFilesFallOnlyIntoTheFolderThatIsMarked)
{
    for (int i = 10; i < 99; ++i)
        ASSERT_TRUE(QDir(photos.path()).mkdir(QString::number(i)));
    photos.write(u"a.jpg"_s, "x");
    start();
    FolderTree& tree = window().folders();
    ASSERT_TRUE(soon([&] { return tree.currentItem()->childCount() == 89; }));
    QMimeData files;
    files.setUrls({QUrl::fromLocalFile(photos / u"a.jpg"_s)});
    const auto drag = [&](QAbstractItemView& view, const QModelIndex& folder, int scrollBy) {
        view.scrollTo(folder, QAbstractItemView::PositionAtCenter);
        QPoint at = view.visualRect(folder).center();
        if (&view == &tree)
            at.setX(0); // where the edge of the screen stops the mouse
        QDragEnterEvent enter(at, Qt::MoveAction, &files, Qt::LeftButton, {});
        QDropEvent drop(at, Qt::MoveAction, &files, Qt::LeftButton, {});
        QCoreApplication::sendEvent(view.viewport(), &enter);
        const auto* status = window().status().findChild<DataLabel*>(u"Status05"_s);
        EXPECT_EQ(status->data(), QDir::toNativeSeparators(photos / u"50"_s));
        view.verticalScrollBar()->setValue(view.verticalScrollBar()->value() + scrollBy);
        QCoreApplication::sendEvent(view.viewport(), &drop);
        QCoreApplication::processEvents();
    };
    auto& view = static_cast<QAbstractItemView&>(*list().currentWidget());
    for (const auto& [in, above] :
         {std::pair<QAbstractItemView*, QModelIndex>(&tree, tree.currentIndex()), {&view, {}}}) {
        const QPersistentModelIndex folder = in->model()->index(40, 0, above);
        drag(*in, folder, 40);
        EXPECT_TRUE(photos.has(u"a.jpg"_s)) << "another folder lies there now";
        drag(*in, folder, 0);
        EXPECT_TRUE(QFile::rename(photos / u"50/a.jpg"_s, photos / u"a.jpg"_s));
    }
}

TEST_F(FileCommands, DeleteAsksAndUsesTheTrashUnlessShiftIsHeld)
{
    qputenv("XDG_DATA_HOME", (program / u"data"_s).toUtf8());
    const auto restore = qScopeGuard([] { qunsetenv("XDG_DATA_HOME"); });
    for (int i = 1; i <= 17; ++i)
        photos.write(u"%1.jpg"_s.arg(i), "x");
    start();
    select({u"17.jpg"_s});
    boxes.expect(u"DELETE 1 selected file(s) permanently?"_s);
    key(Qt::Key_Delete, Qt::ShiftModifier);
    EXPECT_FALSE(photos.has(u"17.jpg"_s) || program.has(u"data/Trash/files/17.jpg"_s));

    run(act_edit_Select_All);
    boxes.expect(u"DELETE 16 selected file(s)?"_s, 2);
    key(Qt::Key_Delete);
    EXPECT_TRUE(boxes.last().text.endsWith(u"\n15.jpg\n..."_s));
    EXPECT_EQ(list().entries().size(), 16U);
    boxes.expect(u"DELETE 16"_s);
    key(Qt::Key_Delete);
    EXPECT_EQ(listed(), QString());
    EXPECT_TRUE(program.has(u"data/Trash/files/16.jpg"_s));
}

TEST_F(FileCommands, NamesAreChangedInPlaceButNotToATakenOne)
{
    photos.write(u"a.jpg"_s, "a");
    photos.write(u"b.jpg"_s, "b");
    start();
    run(act_ed_NewFolder);
    type(u"Čačak"_s);
    key(Qt::Key_Return);
    ASSERT_TRUE(soon([&] { return listed() == u"Čačak a.jpg b.jpg"_s; })) << qPrintable(listed());

    for (const auto& [name, refusal] : {std::pair(u"A"_s, u"is taken"_s),
                                        {u"../b"_s, u"not a valid name"_s},
                                        {u" "_s, u"not a valid name"_s},
                                        {u"Com1"_s, u"not a valid name"_s}}) {
        select({u"b.jpg"_s});
        list().editName();
        type(name);
        boxes.expect(refusal);
        key(Qt::Key_Return);
        ASSERT_TRUE(soon([&] { return boxes.finished(); }));
    }
    EXPECT_EQ(photos.read(u"a.jpg"_s) + photos.read(u"b.jpg"_s), "ab");

    select({u"b.jpg"_s, u"a.jpg"_s});
    list().editName();
    key(Qt::Key_A, Qt::ControlModifier); // the ending too
    type(u"Bar 5.2.2012"_s);
    key(Qt::Key_Return);
    EXPECT_TRUE(soon([&] { return listed() == u"Čačak a.jpg Bar 5.2.2012.jpg"_s; })) << qPrintable(listed());
    EXPECT_EQ(list().selectedPaths(), QStringList({photos / u"a.jpg"_s, photos / u"Bar 5.2.2012.jpg"_s}));
}

TEST_F(FileCommands, TheListingIsOpenedOnlyWhenItWasWritten)
{
    const auto restore = qScopeGuard([] { qunsetenv("XDG_CACHE_HOME"); });
    const text::TestClock clock(QDateTime({2012, 11, 7}, {14, 5, 0}));
    photos.write(u"old/a.jpg"_s, "x");
    photos.write(u"b.jpg"_s, QByteArray(2048, 'x'));
    start();
    programs::StartRecorder started;
    qputenv("XDG_CACHE_HOME", (photos / u"b.jpg"_s).toUtf8());
    boxes.expect(u"Can not save"_s);
    run(act_tools_Gen_FileList);
    EXPECT_TRUE(started.starts.empty());

    qputenv("XDG_CACHE_HOME", program.path().toUtf8());
    run(act_tools_Gen_FileList);
    ASSERT_EQ(started.starts.size(), 1U);
    const QStringList lines =
        QString::fromUtf8(program.read(QDir(program.path()).relativeFilePath(started.starts[0].arguments.value(0))))
            .split(u"\r\n"_s);
    ASSERT_EQ(lines.size(), 8);
    EXPECT_TRUE(lines[2].startsWith(u"Date: 2012 "_s) && lines[2].endsWith(u" 07 14:05:00"_s));
    EXPECT_EQ(lines[3], u"Total: 1 Folder / 1 File / Size: 2 KByte"_s);
    EXPECT_EQ(lines[5], u"[old] - Folder"_s);
    EXPECT_TRUE(lines[6].startsWith(u"b.jpg    Size: 2 KByte     "_s));
}

TEST_F(FileCommands, TheClipboardHoldsAPictureWithItsAlphaAndTellsExplorerWhatWasCut)
{
    QImage image(2, 1, QImage::Format_ARGB32);
    image.setPixel(0, 0, qRgba(1, 2, 3, 0x80));
    image.setPixel(1, 0, qRgba(1, 2, 3, 0xff));
    ASSERT_TRUE(image.save(photos / u"a.png"_s));
    start();
    select({u"a.png"_s});
    run(act_edit_Copy_Image);
    EXPECT_EQ(QGuiApplication::clipboard()->image(), image);
    EXPECT_EQ(QGuiApplication::clipboard()->mimeData()->data(u"G32 Bitmap32 Alpha Channel"_s).toHex(), "0200000080ff");
    run(act_ed_Cut);
    EXPECT_EQ(QGuiApplication::clipboard()->mimeData()->data(u"Preferred DropEffect"_s).toHex(), "02000000");
}

} // namespace
} // namespace galvina
