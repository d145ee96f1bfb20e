// Switches the suite between working with the database server and without it.
#include "platform/application/application.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "tools/dbtoggle/mode_switch.h"

int main(int argc, char** argv)
{
    return application::run(argc, argv, {}, [](const QStringList&) {
        application::useIcon(files::exists(u"ADS"_s) ? u"app_dbtoggle_on"_s : u"app_dbtoggle_off"_s);
        dbtoggle::ADS_KALDERIX();
        return 0;
    });
}
