// Runs the tests of screens; without a display the windows are drawn in memory, on the smallest screen of the suite.
#include "platform/look/style.h"
#include "platform/text/literals.h"
#include "testing/drive_c.h"
#include "testing/scripted_boxes.h"

#include <QApplication>
#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <algorithm>

#include <gtest/gtest.h>

int main(int argc, char** argv)
{
    const QTemporaryDir folder;
    if (const QByteArray wish = qgetenv("QT_QPA_PLATFORM"); wish.isEmpty() || wish == "offscreen") {
        // With QT_SCALE_FACTOR=1.25 the same screen has more pixels, as where Windows shows all at 125 %.
        const double scale = std::max(1.0, qEnvironmentVariable("QT_SCALE_FACTOR").toDouble());
        QFile screen(folder.filePath(u"screen.json"_s));
        if (screen.open(QIODevice::WriteOnly))
            screen.write(uR"({"screens": [{"name": "smallest", "x": 0, "y": 0, "width": %1, "height": %2,
                                            "logicalDpi": 96, "logicalBaseDpi": 96, "dpr": 1}]})"_s
                             .arg(int(1024 * scale))
                             .arg(int(768 * scale))
                             .toUtf8());
        qputenv("QT_QPA_PLATFORM", "offscreen:configfile=screen.json"); // a full path has a colon on Windows
    }
    const QString workFolder = QDir::currentPath();
    QDir::setCurrent(folder.path());
    QApplication application(argc, argv);
    QDir::setCurrent(workFolder);
    QApplication::setQuitOnLastWindowClosed(false);
    windows::applyLook(application);
    testing::InitGoogleTest(&argc, argv);
    const DriveC drive(folder.filePath(u"C"_s));
    ScriptedBoxes noBoxes; // a test that expects some has a script of its own
    return RUN_ALL_TESTS();
}
