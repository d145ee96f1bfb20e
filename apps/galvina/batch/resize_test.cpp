#include "apps/galvina/batch/resize.h"

#include "apps/galvina/images/photos_for_tests.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "testing/scripted_boxes.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

namespace galvina {
namespace {

TEST(NewSize, FollowsTheChosenRule)
{
    using enum ResizeOptions::Direction;
    constexpr auto percentage = ResizeOptions::Type::Percentage;
    const struct {
        ResizeOptions options;
        QSize from, to;
    } cases[] = {{{.direction = Reduce}, {1600, 1200}, {640, 480}},
                 {{.direction = Reduce}, {1000, 300}, {1000, 300}},
                 {{.direction = Reduce}, {2000, 1000}, {640, 320}},
                 {{.direction = Reduce}, {320, 100}, {320, 100}},
                 {{.direction = Enlarge}, {320, 100}, {640, 200}},
                 {{.direction = Enlarge}, {1600, 1200}, {1600, 1200}},
                 {{}, {3000, 4000}, {360, 480}},
                 {{.lockRatio = false}, {800, 100}, {640, 480}},
                 {{.direction = Enlarge, .lockRatio = false}, {800, 100}, {800, 480}},
                 {{.direction = Reduce, .lockRatio = false}, {800, 100}, {640, 100}},
                 {{.type = percentage}, {1001, 667}, {500, 334}},
                 {{.type = percentage, .percent = 1, .applyTo = ResizeOptions::Sides::Height}, {30, 20}, {30, 1}}};
    for (const auto& [options, from, to] : cases)
        EXPECT_EQ(parse_sizes(from, options), to) << from.width() << " x " << from.height();
}

class Resize : public testing::Test {
protected:
    Resize() { rig::makePhoto(photo, {80, 60}); }

    void resize(const QStringList& files, const TChangeFileOptions& where)
    {
        Batch batch(where, files, progress);
        resizeFiles(files, {.type = ResizeOptions::Type::Percentage}, batch);
    }
    int widthOf(const QString& name) const { return QImage(folder / name).width(); }

    TemporaryFolder folder;
    const QString photo = folder / u"a.jpg"_s;
    rig::Progress progress;
};

TEST_F(Resize, ANameThatIsTakenGoesThroughTheOverwriteRule)
{
    const auto with = [&](OverwriteMode mode) { resize({photo}, {.OverWriteMode = mode, .RenameText = u"/small"_s}); };
    folder.write(u"a_small.jpg"_s, "mine");
    ScriptedBoxes boxes;
    boxes.expect(u"Do you want to REPLACE file: "_s + files::shown(folder / u"a_small.jpg"_s), 2);
    with(OverwriteMode::Ask);
    with(OverwriteMode::Skip);
    with(OverwriteMode::Rename);
    EXPECT_EQ(folder.read(u"a_small.jpg"_s), "mine");
    EXPECT_EQ(widthOf(u"a_small_copy_000.jpg"_s), 40);
    EXPECT_EQ(progress.skippedCount, 2);

    with(OverwriteMode::Replace);
    EXPECT_EQ(widthOf(u"a_small.jpg"_s), 40);
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files).size(), 3);

    boxes.expect(u"REPLACE"_s, 0); // closed: no further question comes
    resize({photo, photo}, {.RenameText = u"_small"_s});
}

TEST_F(Resize, AnOriginalThatIsToBeKeptIsNeverTheTarget)
{
    resize({photo}, {.OverWriteMode = OverwriteMode::Replace});
    resize({photo}, {TChangeFileOptions::Move, folder.path() + u"/."_s, OverwriteMode::Replace});
    EXPECT_EQ(widthOf(u"a.jpg"_s), 80);
    EXPECT_EQ(widthOf(u"a_copy_000.jpg"_s) + widthOf(u"a_copy_001.jpg"_s), 80);
}

TEST_F(Resize, OfPhotosWithOneNameNoneReplacesAnother)
{
    for (const QString& name : {u"x"_s, u"y"_s})
        ASSERT_TRUE(QDir(folder.path()).mkdir(name));
    const QStringList all = {folder / u"x/a.jpg"_s, folder / u"y/A.JPG"_s, photo};
    rig::makePhoto(all[0], {40, 30});
    rig::makePhoto(all[1], {20, 16});
    resize(all, {TChangeFileOptions::Move, folder.path(), OverwriteMode::Replace});
    EXPECT_EQ(widthOf(u"a.jpg"_s), 80);
    EXPECT_EQ(widthOf(u"a_copy_000.jpg"_s), 20);

    TemporaryFolder results;
    resize(all, {TChangeFileOptions::Move, results.path(), OverwriteMode::Replace});
    EXPECT_EQ(QDir(results.path()).entryList(QDir::Files).size(), 3);
}

TEST_F(Resize, AnOriginalThatHasItsSizeKeepsEveryByte)
{
    const QByteArray before = folder.read(u"a.jpg"_s);
    Batch batch({TChangeFileOptions::Replace}, {photo}, progress);
    resizeFiles({photo}, {.box = {80, 60}}, batch);
    EXPECT_EQ(progress.doneCount, 1);
    EXPECT_EQ(folder.read(u"a.jpg"_s), before);
}

TEST_F(Resize, ANewFileIsGreyWhereItsOriginalIsTransparent)
{
    QImage clear(4, 4, QImage::Format_ARGB32);
    clear.fill(Qt::transparent);
    ASSERT_TRUE(clear.save(folder / u"clear.png"_s));
    resize({folder / u"clear.png"_s}, {.RenameText = u"_small"_s});
    EXPECT_EQ(QImage(folder / u"clear_small.png"_s).pixel(1, 1), qRgb(127, 127, 127));
}

TEST_F(Resize, DamagedFilesAreReportedAndStopLeavesTheRestUntouched)
{
    const QByteArray whole = folder.read(u"a.jpg"_s);
    folder.write(u"cut.jpg"_s, whole.chopped(300));
    folder.write(u"text.png"_s, "no picture");
    folder.write(u"late.jpg"_s, whole);

    progress.before = [](const QString& file) { return !file.endsWith(u"late.jpg"); };
    resize({folder / u"cut.jpg"_s, folder / u"text.png"_s, photo, folder / u"late.jpg"_s},
           {TChangeFileOptions::Replace});
    EXPECT_EQ(progress.failures, (QStringList{u"cut.jpg"_s, u"text.png"_s}));
    EXPECT_EQ(folder.read(u"cut.jpg"_s), whole.chopped(300));
    EXPECT_EQ(widthOf(u"a.jpg"_s), 40);
    EXPECT_EQ(folder.read(u"late.jpg"_s), whole);
}

} // namespace
} // namespace galvina
