// Runs the tests of screens; without a display the windows are drawn in memory, on the smallest screen of the suite.
#include "platform/windows/look/style.h"
#include "testing/scripted_boxes.h"

#include <QApplication>
#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

#include <algorithm>

int main(int argc, char** argv)
{
    const QTemporaryDir folder;
    if (const QByteArray wish = qgetenv("QT_QPA_PLATFORM"); wish.isEmpty() || wish == "offscreen") {
        // With QT_SCALE_FACTOR=2 the same screen has twice as many pixels.
        const int scale = std::max(1, qEnvironmentVariableIntValue("QT_SCALE_FACTOR"));
        QFile screen(folder.filePath(QStringLiteral("screen.json")));
        if (screen.open(QIODevice::WriteOnly))
            screen.write(QStringLiteral(R"({"screens": [{"name": "smallest", "x": 0, "y": 0, "width": %1, "height": %2,
                                            "logicalDpi": 96, "logicalBaseDpi": 96, "dpr": 1}]})")
                             .arg(1024 * scale).arg(768 * scale).toUtf8());
        qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" + QFile::encodeName(screen.fileName()));
    }
    QApplication application(argc, argv);
    QApplication::setQuitOnLastWindowClosed(false);
    windows::applyLook(application);
    testing::InitGoogleTest(&argc, argv);
    ScriptedBoxes noBoxes; // a test that expects some has a script of its own
    return RUN_ALL_TESTS();
}
