// The photo viewer: the account of a machine starts it with the photos of one reading and waits for its end.
#include "platform/application/application.h"
#include "platform/text/literals.h"
#include "tools/snapview/photo_viewer.h"

int main(int argc, char** argv)
{
    return application::run(argc, argv, {.icon = u"app_snapview"_s}, [](const QStringList& arguments) {
        snapview::show(snapview::fromArguments(arguments));
        return 0;
    });
}
