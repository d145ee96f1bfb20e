// The photo viewer: the account of a machine starts it with the photos of one reading and waits for its end.
#include "platform/boxes/windows.h"
#include "platform/windows/look/pictures.h"
#include "platform/windows/look/style.h"
#include "tools/snapview/photo_viewer.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    windows::applyLook(application);
    QApplication::setWindowIcon(windows::picture(QStringLiteral("app_snapview")).icon());
    const boxes::Windows boxes;
    snapview::show(snapview::fromArguments(QCoreApplication::arguments().mid(1)));
}
