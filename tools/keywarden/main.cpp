// Sets up the users of the suite and the operator codes; only an administrator gets in.
#include "platform/boxes/boxes.h"
#include "platform/boxes/windows.h"
#include "platform/look/pictures.h"
#include "platform/look/style.h"
#include "platform/text/literals.h"
#include "platform/users/editor.h"

#include <QApplication>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    windows::applyLook(application);
    QApplication::setWindowIcon(windows::picture(u"98"_s).icon()); // a key
    const boxes::Windows boxes;

    users::Store store;
    const auto user = users::identify(store);
    if (!user)
        return 1;
    if (user->number && user->status != users::administrator) {
        boxes::C_GRESKA(u"Korisnike i šifre postavlja administrator."_s, u"STOP"_s);
        return 1;
    }
    users::editUsers(store);
    return 0;
}
