#include "apps/galvina/controls/long_job.h"

#include "apps/galvina/controls/scanner_window.h"
#include "testing/picture.h"
#include "testing/scripted_boxes.h"

#include <QAction>
#include <QApplication>
#include <QPushButton>
#include <QTest>
#include <QThread>
#include <QThreadPool>
#include <QTimer>
#include <QToolButton>

#include <gtest/gtest.h>

using namespace galvina;

namespace {

TEST(LongJob, KeepsInputAwayAndEndsWithWhatReallyHappened)
{
    QPushButton window;
    int actions = 0;
    QObject::connect(&window, &QPushButton::clicked, [&] { ++actions; });
    QObject::connect(window.addAction(u"Refresh"_s, Qt::Key_F5), &QAction::triggered, [&] { ++actions; });
    window.show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    const auto useWindow = [&] {
        QTest::mouseClick(window.windowHandle(), Qt::LeftButton);
        QTest::keyClick(window.windowHandle(), Qt::Key_F5);
    };

    LongJob job(u"Copy"_s, 4);
    ASSERT_TRUE(job.DoFileProcess(u"a"_s));
    job.done();
    job.failed(u"/photos/b;c.jpg"_s, u"The disk is full"_s);
    job.skipped();
    useWindow();
    EXPECT_EQ(actions, 0);
    QTest::keyClick(window.windowHandle(), Qt::Key_Escape);
    EXPECT_FALSE(job.DoFileProcess(u"d"_s));

    ScriptedBoxes boxes;
    boxes.expect(u"b;c.jpg: The disk is full"_s);
    EXPECT_EQ(job.finish(), u"1 done, 1 failed, 1 skipped, stopped"_s);
    EXPECT_EQ(LongJob::running(), nullptr);
    useWindow();
    EXPECT_EQ(actions, 2);
}

TEST(LongJob, WhileItsWorkWaitsTheWindowsLiveAndEscReachesIt)
{
    QPushButton window;
    window.show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    LongJob job(u"Copy"_s, 1);
    QTimer::singleShot(0, &window, [&] { QTest::keyClick(window.windowHandle(), Qt::Key_Escape); });
    EXPECT_TRUE(job.inBackground([patience = QDeadlineTimer(60000)](const GoOn& goOn) {
        while (goOn(u"a.jpg"_s) && !patience.hasExpired())
            QThread::msleep(5);
        return !patience.hasExpired();
    }));
}

TEST(LongJob, GoesOnWhileOtherThreadsEnd)
{
    const auto useOwnMemory = [] {
        thread_local std::vector<int> own;
        own.push_back(1);
        return own.size();
    };
    QThreadPool others;
    others.setExpiryTimeout(0);
    LongJob job(u"Copy"_s);
    for (int i = 0; i < 200; ++i) {
        others.start([&] { useOwnMemory(); });
        ASSERT_EQ(job.inBackground([&](const GoOn&) { return useOwnMemory(); }), 1);
    }
    EXPECT_THROW(job.inBackground([](const GoOn&) -> int { throw std::bad_alloc(); }), std::bad_alloc);
}

TEST(LongJob, ItsWindowComesAndStopsAlsoTheJobAroundIt)
{
    LongJob outer(u"Search"_s);
    LongJob job(u"Resize Images"_s, 100000000);
    while (job.DoFileProcess(u"/photos/IMG_0001.JPG"_s)) {
        for (QWidget* window : QApplication::topLevelWidgets()) {
            if (!dynamic_cast<TForm_Scanner*>(window))
                continue;
            savePicture(*window, u"photo-progress"_s);
            QTest::mouseClick(window->windowHandle(), Qt::LeftButton, {},
                              window->findChild<QToolButton*>()->geometry().center());
            ASSERT_TRUE(job.wasStopped());
        }
    }
    EXPECT_TRUE(outer.wasStopped());
}

} // namespace
