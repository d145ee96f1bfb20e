// Runs the tests of a module that needs no window.
#include "testing/drive_c.h"
#include "testing/scripted_boxes.h"

#include <QCoreApplication>
#include <QTemporaryDir>

#include <gtest/gtest.h>

int main(int argc, char** argv)
{
    QCoreApplication application(argc, argv);
    testing::InitGoogleTest(&argc, argv);
    const QTemporaryDir folder;
    const DriveC drive(folder.path());
    ScriptedBoxes noBoxes; // a test that expects some has a script of its own
    return RUN_ALL_TESTS();
}
