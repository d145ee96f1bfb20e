// Starts the main program.
#include "apps/vodevad/program.h"
#include "platform/application/application.h"
#include "platform/text/literals.h"

int main(int argc, char** argv)
{
    return application::run(argc, argv, {.icon = u"app_vodevad"_s}, [](const QStringList& arguments) {
        runProgram(arguments);
        return 0;
    });
}
