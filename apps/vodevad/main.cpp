// Starts the main program.
#include "apps/vodevad/program.h"
#include "platform/boxes/windows.h"
#include "platform/look/pictures.h"
#include "platform/look/style.h"
#include "platform/text/literals.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    QApplication::setQuitOnLastWindowClosed(false);
    windows::applyLook(application);
    QApplication::setWindowIcon(windows::picture(u"app_vodevad"_s).icon());
    const boxes::Windows boxes;
    runProgram(application.arguments().mid(1));
}
