#include "apps/galvina/file_list/thumbnails.h"

#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QTest>

#include <gtest/gtest.h>

using namespace galvina;

TEST(Thumbnails, ThoseOnTheScreenComeFirstAndTheMemoryHasALimit)
{
    const TemporaryFolder folder;
    QImage image(200, 100, QImage::Format_RGB32);
    image.fill(Qt::red);
    QStringList paths;
    for (int i = 0; i < 200; ++i) {
        paths += folder / u"%1.png"_s.arg(i);
        ASSERT_TRUE(image.save(paths.last()));
    }
    folder.write(u"0.png"_s, "no picture");
    const FileEntries entries = readEntries(paths, [](const QString&) { return true; });

    constexpr qsizetype memory = 60 * 90 * 90 * 4;
    Thumbnails thumbnails(memory);
    QStringList made;
    thumbnails.onMade = [&](const QString& path) { made += path; };
    thumbnails.prepare(entries, 90);
    EXPECT_TRUE(thumbnails.shown(entries.back()).isNull());
    EXPECT_LT(thumbnails.planned(), 60);
    ASSERT_TRUE(QTest::qWaitFor([&] { return !made.isEmpty(); }, 60000));
    // Its work has begun, or is done, as soon as any other has ended: asking again would change nothing.
    thumbnails.forgetAsked();
    ASSERT_TRUE(QTest::qWaitFor([&] { return thumbnails.waiting() == 0; }, 60000));
    EXPECT_EQ(thumbnails.shown(entries.back()).size(), QSize(90, 45));
    EXPECT_TRUE(thumbnails.shown(entries.front()).isNull());

    for (const FileEntry& entry : entries)
        thumbnails.shown(entry);
    ASSERT_TRUE(QTest::qWaitFor([&] { return thumbnails.waiting() == 0; }, 60000));
    EXPECT_EQ(made.size(), 200); // each once, the broken one too
    EXPECT_LE(thumbnails.memoryUsed(), memory);
}
