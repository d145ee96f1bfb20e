// Sets up the users of the suite and the operator codes; only an administrator gets in.
#include "platform/application/application.h"
#include "platform/text/literals.h"
#include "platform/users/editor.h"

int main(int argc, char** argv)
{
    return application::run(argc, argv, {.icon = u"key"_s}, [](const QStringList&) {
        users::Store store;
        return users::editAsAdministrator(store) ? 0 : 1;
    });
}
