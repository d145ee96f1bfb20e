// Switches the suite between working with the database server and without it.
#include "platform/boxes/windows.h"
#include "platform/files/paths.h"
#include "platform/look/pictures.h"
#include "platform/look/style.h"
#include "platform/text/literals.h"
#include "tools/dbtoggle/mode_switch.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    windows::applyLook(application);
    const QString state = files::exists(u"ADS"_s) ? u"on"_s : u"off"_s;
    QApplication::setWindowIcon(windows::picture("app_dbtoggle_" + state).icon());
    const boxes::Windows boxes;
    dbtoggle::ADS_KALDERIX();
}
