// Starts the package program; EDITION says which of the three this is.
#include "apps/package/main_window/program.h"
#include "platform/application/application.h"
#include "platform/text/literals.h"

int main(int argc, char** argv)
{
    return application::run(argc, argv, {.icon = u"app_package"_s}, [](const QStringList&) {
        package::GLAVNI_MENI(package::EDITION);
        return 0;
    });
}
