// Starts the main program.
#include "apps/vodevad/program.h"
#include "platform/boxes/windows.h"
#include "platform/windows/look/pictures.h"
#include "platform/windows/look/style.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    QApplication::setQuitOnLastWindowClosed(false);
    windows::applyLook(application);
    QApplication::setWindowIcon(windows::picture(QStringLiteral("app_vodevad")).icon());
    const boxes::Windows boxes;
    runProgram(application.arguments().mid(1));
}
