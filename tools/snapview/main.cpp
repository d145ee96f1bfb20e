// The photo viewer: the account of a machine starts it with the photos of one reading and waits for its end.
#include "platform/boxes/windows.h"
#include "platform/look/pictures.h"
#include "platform/look/style.h"
#include "platform/text/literals.h"
#include "tools/snapview/photo_viewer.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    windows::applyLook(application);
    QApplication::setWindowIcon(windows::picture(u"app_snapview"_s).icon());
    const boxes::Windows boxes;
    snapview::show(snapview::fromArguments(QCoreApplication::arguments().mid(1)));
}
