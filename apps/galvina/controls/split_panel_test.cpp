#include "apps/galvina/controls/split_panel.h"

#include <QHBoxLayout>
#include <QTest>

#include <gtest/gtest.h>

using namespace galvina;

TEST(SplitPanel, AClickFoldsItAndADragOnlyResizes)
{
    QWidget window;
    auto* panel = new TTBXSplitPanel(new QWidget, {}, Qt::blue);
    auto* row = new QHBoxLayout(&window);
    row->addWidget(new QWidget, 1);
    row->addWidget(panel);
    panel->setOpenWidth(137);
    window.resize(500, 120);
    window.show();
    const auto widthAfterDrag = [&](int left) {
        const QPoint bar = panel->mapTo(&window, QPoint(4, 40));
        QTest::mousePress(window.windowHandle(), Qt::LeftButton, {}, bar);
        QTest::mouseMove(window.windowHandle(), bar - QPoint(left, 0));
        QTest::mouseRelease(window.windowHandle(), Qt::LeftButton, {}, bar - QPoint(left, 0));
        QCoreApplication::processEvents();
        return panel->width();
    };
    EXPECT_EQ(widthAfterDrag(0), 10);
    EXPECT_EQ(widthAfterDrag(0), 137);
    EXPECT_EQ(widthAfterDrag(40), 177);
    EXPECT_FALSE(panel->HotSpotClosed());
}
