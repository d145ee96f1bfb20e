// Sets up the users of the suite and the operator codes; only an administrator gets in.
#include "platform/access/editor.h"
#include "platform/boxes/boxes.h"
#include "platform/boxes/windows.h"
#include "platform/windows/look/pictures.h"
#include "platform/windows/look/style.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    windows::applyLook(application);
    QApplication::setWindowIcon(windows::picture(QStringLiteral("98")).icon()); // a key
    const boxes::Windows boxes;

    users::Store store;
    const auto user = users::identify(store);
    if (!user)
        return 1;
    if (user->number && user->status != users::administrator) {
        boxes::C_GRESKA(QStringLiteral("Korisnike i šifre postavlja administrator."), QStringLiteral("STOP"));
        return 1;
    }
    users::editUsers(store);
    return 0;
}
