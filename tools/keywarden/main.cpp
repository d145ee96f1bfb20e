// Sets up the users of the suite and the operator codes; only an administrator gets in.
#include "platform/application/application.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/users/editor.h"

int main(int argc, char** argv)
{
    return application::run(argc, argv, {.icon = u"key"_s}, [](const QStringList&) {
        users::Store store;
        const auto user = users::identify(store);
        if (!user)
            return 1;
        if (user->number && user->status != users::administrator) {
            boxes::C_GRESKA(u"Korisnike i šifre postavlja administrator.;Only an administrator sets users and codes."_s,
                            u"STOP"_s);
            return 1;
        }
        users::editUsers(store);
        return 0;
    });
}
