// What is selected in the list of photos, and what the next command takes.
#include "apps/galvina/organizer/organizer_for_tests.h"

#include <QApplication>
#include <QClipboard>
#include <QHeaderView>
#include <QLineEdit>
#include <QMimeData>
#include <QScrollBar>

namespace galvina {
namespace {

class Choosing : public OrganizerTest {
protected:
    QRect place(int row) const { return view().visualRect(view().model()->index(row, 0)); }

    void click(const QString& name, Qt::KeyboardModifiers modifiers = {}) const
    {
        int row = 0;
        while (list().entries().at(row).name != name)
            ++row;
        QTest::mouseClick(view().viewport(), Qt::LeftButton, modifiers, place(row).center());
    }

    QString selected() const
    {
        QStringList names;
        for (const FileEntry& entry : list().selectedEntries())
            names += entry.name;
        return names.join(u' ');
    }

    QAbstractItemView& view() const { return static_cast<QAbstractItemView&>(*list().currentWidget()); }
};

TEST_F(Choosing, AClickOnOneOfSeveralSelectedFilesSelectsItAloneAndOneWithCtrlNone)
{
    photos.write(u"a.jpg"_s, "x");
    photos.write(u"b.jpg"_s, "x");
    start();
    run(act_edit_Select_All);
    click(u"b.jpg"_s);
    EXPECT_EQ(selected(), u"b.jpg"_s);
    click(u"b.jpg"_s, Qt::ControlModifier);
    EXPECT_EQ(selected(), QString());
}

TEST_F(Choosing, NamesAreTypedOneAfterTheOtherWithTheMouseAlone)
{
    for (const QString& name : {u"a.jpg"_s, u"b.jpg"_s, u"c.jpg"_s})
        photos.write(name, "x");
    start();
    select({u"a.jpg"_s});
    list().editName();
    type(u"z"_s);
    const QPoint next = place(1).center();
    QTest::mousePress(view().viewport(), Qt::LeftButton, {}, next);
    ASSERT_TRUE(soon([&] { return listed() == u"z.jpg b.jpg c.jpg"_s; }));
    QTest::mouseMove(view().viewport(), next + QPoint(2, 0)); // a hand is never quite still
    QTest::mouseRelease(view().viewport(), Qt::LeftButton, {}, next + QPoint(2, 0));
    EXPECT_EQ(selected(), u"b.jpg"_s);
    QTest::mouseClick(view().viewport(), Qt::LeftButton, {}, {next.x(), place(1).bottom() - 8});
    ASSERT_TRUE(soon([&] { return view().viewport()->findChild<QLineEdit*>() != nullptr; }));
    type(u"y"_s);
    run(act_Subfolders); // its button takes no focus
    EXPECT_TRUE(soon([&] { return listed() == u"c.jpg y.jpg z.jpg"_s; }));
}

TEST_F(Choosing, ATypedNameIsTheFilesForTheNextCommandAndTabTypesNoOther)
{
    photos.write(u"a.jpg"_s, "x");
    photos.write(u"b.jpg"_s, "x");
    start();
    select({u"a.jpg"_s});
    list().editName();
    type(u"y"_s);
    run(act_ed_Cut);
    EXPECT_EQ(QGuiApplication::clipboard()->mimeData()->urls(), QList<QUrl>{QUrl::fromLocalFile(photos / u"y.jpg"_s)});
    list().editName();
    type(u"z"_s);
    key(Qt::Key_Tab);
    ASSERT_TRUE(soon([&] { return listed() == u"z.jpg b.jpg"_s; }));
    EXPECT_EQ(view().viewport()->findChild<QLineEdit*>(), nullptr);
}

TEST_F(Choosing, AfterAJobNothingIsSelectedAndTheKeysGoOnBesideIt)
{
    for (const QString& name : {u"a.jpg"_s, u"b.jpg"_s, u"c.jpg"_s, u"in/d.jpg"_s, u"x.jpg"_s})
        photos.write(name, "x");
    start();
    click(u"a.jpg"_s);
    boxes.expect(u"DELETE 1"_s);
    key(Qt::Key_Delete, Qt::ShiftModifier);
    EXPECT_EQ(selected(), QString());
    key(Qt::Key_Delete, Qt::ShiftModifier); // asks nothing
    EXPECT_EQ(list().GetFocusedFilename(), photos / u"b.jpg"_s);

    click(u"c.jpg"_s);
    list().onDropped({photos / u"c.jpg"_s}, photos / u"in"_s, false);
    EXPECT_EQ(selected(), QString());

    click(u"b.jpg"_s);
    run(act_ed_NewFolder);
    key(Qt::Key_Escape);
    EXPECT_EQ(selected(), QString());
    EXPECT_TRUE(QFileInfo(list().GetFocusedFilename()).isDir());

    click(u"b.jpg"_s);
    run(act_viewer_full);
    ASSERT_TRUE(soon([&] { return !window().isVisible() && QApplication::activeWindow(); }));
    QTest::keyClick(QApplication::activeWindow()->windowHandle(), Qt::Key_PageDown);
    QTest::keyClick(QApplication::activeWindow()->windowHandle(), Qt::Key_Escape);
    ASSERT_TRUE(soon([&] { return window().isActiveWindow(); }));
    EXPECT_EQ(selected(), u"b.jpg"_s);
    EXPECT_EQ(list().GetFocusedFilename(), photos / u"b.jpg"_s);

    run(act_Subfolders);
    EXPECT_EQ(selected(), QString()) << "in another list";
}

TEST_F(Choosing, AListThatIsReadAgainKeepsTheChoice)
{
    for (const QString& name : {u"a.jpg"_s, u"x.jpg"_s, u"y.jpg"_s})
        photos.write(name, "x");
    start();
    for (const bool withSubfolders : {false, true}) {
        window().scan().showFolders(withSubfolders);
        click(u"a.jpg"_s);
        photos.write(u"new %1.jpg"_s.arg(withSubfolders), "x");
        run(act_file_refresh);
        EXPECT_EQ(list().entries().size(), withSubfolders ? 5 : 4);
        EXPECT_EQ(selected(), u"a.jpg"_s);
    }
}

TEST_F(Choosing, ChosenPhotosThatChangeStayInTheirPlaceUntilTheListIsRefreshed)
{
    photos.write(u"a.jpg"_s, "x");
    photos.write(u"b.jpg"_s, "xx");
    photos.write(u"c.jpg"_s, "xxxx");
    start();
    list().findChild<QHeaderView*>()->setSortIndicator(FileModel::Size, Qt::AscendingOrder);
    click(u"a.jpg"_s);
    photos.write(u"a.jpg"_s, "xxx");
    list().reload();
    EXPECT_EQ(listed(), u"a.jpg b.jpg c.jpg"_s);
    QFile::remove(photos / u"c.jpg"_s);
    list().reload();
    EXPECT_EQ(listed(), u"a.jpg b.jpg"_s);
    run(act_file_refresh);
    EXPECT_EQ(listed(), u"b.jpg a.jpg"_s);
    EXPECT_EQ(selected(), u"a.jpg"_s);
}

TEST_F(Choosing, ShiftAndARubberBandTakeOnlyTheTilesThatAreMeant)
{
    for (int i = 10; i < 40; ++i)
        photos.write(u"%1.jpg"_s.arg(i), "x");
    start();
    run(act_view_thumbs);
    QCoreApplication::processEvents();
    int last = 1; // of the first row
    while (place(last + 1).y() == place(0).y())
        ++last;
    QTest::mouseClick(view().viewport(), Qt::LeftButton, {}, place(last).center());
    QTest::mouseClick(view().viewport(), Qt::LeftButton, Qt::ShiftModifier, place(last + 1).center());
    EXPECT_EQ(list().GetSelectedCount(), 2);
    key(Qt::Key_Shift);    // is no longer held
    run(act_thumbnails_2); // for a closer look
    QTest::mouseClick(view().viewport(), Qt::LeftButton, Qt::ShiftModifier, place(last + 2).center());
    EXPECT_EQ(list().GetSelectedCount(), 3);
    key(Qt::Key_Right, Qt::ShiftModifier);
    EXPECT_EQ(list().GetSelectedCount(), 4);
    key(Qt::Key_End, Qt::ShiftModifier);
    key(Qt::Key_End);
    EXPECT_EQ(list().GetSelectedCount(), 1);

    // From the gap before the second tile of the second row, over two tiles.
    const QPoint gap = place(last + 2).topLeft() - QPoint(2, 2);
    QTest::mousePress(view().viewport(), Qt::LeftButton, {}, gap);
    QTest::mouseMove(view().viewport(), place(last + 3).center());
    QTest::mouseRelease(view().viewport(), Qt::LeftButton, {}, place(last + 3).center());
    EXPECT_EQ(selected(), u"%1.jpg %2.jpg"_s.arg(last + 12).arg(last + 13));
}

TEST_F(Choosing, TheFocusedPhotoStaysInView)
{
    for (int i = 100; i < 400; ++i)
        photos.write(u"%1.jpg"_s.arg(i), "x");
    start();
    run(act_thumbnails_4);
    window().resize(1200, 900);
    QCoreApplication::processEvents();
    select({u"250.jpg"_s});
    for (const QSize& size : {QSize(800, 700), QSize(1300, 900)}) {
        window().resize(size);
        EXPECT_TRUE(view().viewport()->rect().contains(place(150)));
    }
    key(Qt::Key_End);
    view().scrollToTop();
    key(Qt::Key_End);
    EXPECT_TRUE(view().viewport()->rect().contains(place(299)));

    select({u"100.jpg"_s});
    view().verticalScrollBar()->setValue(place(0).height() / 2);
    photos.write(u"400.jpg"_s, "x");
    list().reload();
    EXPECT_EQ(view().verticalScrollBar()->value(), place(0).height() / 2) << "the user scrolls on while files arrive";

    run(act_view_report);
    select({u"100.jpg"_s});
    QScrollBar& across = *view().horizontalScrollBar();
    across.setValue(across.maximum()); // to the column that is clicked
    list().findChild<QHeaderView*>()->setSortIndicator(FileModel::Path, Qt::DescendingOrder);
    EXPECT_EQ(list().entries().back().name, u"100.jpg"_s);
    EXPECT_TRUE(place(300).top() > 0 && place(300).bottom() <= view().viewport()->height());
    EXPECT_EQ(across.value(), across.maximum());
}

TEST_F(Choosing, AMoveByShiftTakesAllSelectedPhotos)
{
    for (const QString& name : {u"a.jpg"_s, u"b.jpg"_s, u"c.jpg"_s})
        photos.write(name, "x");
    start();
    click(u"a.jpg"_s);
    click(u"c.jpg"_s, Qt::ShiftModifier);
    QTest::mousePress(view().viewport(), Qt::LeftButton, Qt::ShiftModifier, place(1).center());
    QTest::mouseMove(view().viewport(), place(0).center());
    QTest::mouseMove(view().viewport(), place(0).center()); // the second move drags, here for no time
    EXPECT_EQ(list().GetSelectedCount(), 3);
}

} // namespace
} // namespace galvina
