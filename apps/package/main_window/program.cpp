#include "apps/package/main_window/program.h"

#include "apps/package/main_window/main_window.h"
#include "platform/files/temporary.h"
#include "shared/session/location_dialog.h"
#include "shared/session/start.h"

namespace package {

void GLAVNI_MENI(const Edition& edition)
{
    std::optional<session::Session> session = session::MAIN({}, session::chooseDatabase, session::Program::Package);
    if (!session)
        return;
    const bool isLoggedIn = session->user.number != 0; // to choose the location of the data
    if (const std::optional<users::User> user = isLoggedIn ? session->user : users::XLOGIN_KALDERIX()) {
        session->user = *user;
        MAIN_MENI(edition, *session);
    }
    users::XLOGOUT_KALDERIX();
    files::TMP_ISPRAZNI();
}

} // namespace package
