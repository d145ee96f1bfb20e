// Runs the tests of screens; without a display the windows are drawn in memory.
#include "platform/windows/look/style.h"
#include "testing/scripted_boxes.h"

#include <QApplication>
#include <gtest/gtest.h>

int main(int argc, char** argv)
{
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    QApplication::setQuitOnLastWindowClosed(false);
    windows::applyLook(application);
    testing::InitGoogleTest(&argc, argv);
    ScriptedBoxes noBoxes; // a test that expects some has a script of its own
    return RUN_ALL_TESTS();
}
