#include "apps/vodevad/program.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/temporary.h"
#include "platform/programs/starter.h"
#include "platform/users/access.h"
#include "platform/windows/form.h"
#include "shared/session/later_year.h"
#include "shared/session/location_dialog.h"
#include "shared/session/start.h"
#include "shared/settings/settings.h"

#include <QCoreApplication>

namespace {

void run(const QStringList& parameters, const MainWindow& mainWindow)
{
    std::optional<session::Session> session = session::MAIN(parameters, session::chooseDatabase);
    if (!session)
        return;
    if (!files::exists(settings::KALDERIX_INI.toString()))
        (void)settings::toolbarShown.set(true);

    main_window::Ended ended;
    do {
        const bool isLoggedIn = !ended.rebuild && session->user.number != 0; // to choose the location of the data
        const std::optional<users::User> user = isLoggedIn ? session->user : users::XLOGIN_KALDERIX();
        if (!user)
            break;
        session->user = *user;
        if (!ended.rebuild)
            session::offerLaterYear(*session);
        ended = mainWindow(*session);
        if (!ended.restart)
            continue;
        const programs::Outcome next = programs::start(QCoreApplication::applicationFilePath(),
                                                       {session->start.PAR_IZMENA, session->start.PAR_TIP});
        if (!next)
            boxes::C_GRESKA(next.reason, QCoreApplication::applicationFilePath());
    } while (ended.rebuild);
    users::XLOGOUT_KALDERIX();
    files::TMP_ISPRAZNI();
}

} // namespace

void runProgram(const QStringList& parameters, const MainWindow& mainWindow)
{
    windows::guarded([&] { run(parameters, mainWindow); }); // before the first window, too, a failing disk is reported
}
