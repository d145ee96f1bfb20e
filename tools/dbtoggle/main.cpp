// Switches the suite between working with the database server and without it.
#include "platform/boxes/windows.h"
#include "platform/files/paths.h"
#include "platform/windows/look/pictures.h"
#include "platform/windows/look/style.h"
#include "tools/dbtoggle/mode_switch.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    windows::applyLook(application);
    const QString state = files::exists(QStringLiteral("ADS")) ? QStringLiteral("on") : QStringLiteral("off");
    QApplication::setWindowIcon(windows::picture("app_dbtoggle_" + state).icon());
    const boxes::Windows boxes;
    dbtoggle::ADS_KALDERIX();
}
