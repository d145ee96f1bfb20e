#include "platform/boxes/windows.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "testing/program_folder.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace users;

namespace {

TEST(LoginWindows, AreFilledInWithTheKeyboardAlone)
{
    const ProgramFolder folder;
    const Store store(u"USERS.CFG"_s, {.operations = 1, .memory = 8192, .pause = 0});
    const boxes::Windows windows;
    WindowSteps steps{{.window = u"First user"_s, .keys = u"Ana{Enter}aaa{Enter}aab{Enter}"_s},
                      {.window = u"First user"_s, .picture = u"login-first-user"_s, .keys = u"aaa{Enter}"_s},
                      {.window = u"Login"_s, .keys = u"ana{Enter}x{Enter}"_s},
                      {.window = u"Login"_s, .picture = u"login"_s, .keys = u"aaa{Enter}"_s},
                      {.window = u"New control code"_s, .keys = u"12{Enter}12{Enter}{Space}"_s},
                      {.window = u"New control code"_s, .picture = u"code-new"_s, .keys = u"{Enter}"_s},
                      {.window = u"Control code"_s, .picture = u"code"_s, .keys = u"12{Enter}"_s}};
    ASSERT_TRUE(XLOGIN_KALDERIX(store));
    ASSERT_TRUE(XLOGIN_KALDERIX(store));
    EXPECT_TRUE(C__SIFRA(1, u"Delete"_s, store));
    EXPECT_TRUE(C__SIFRA(5, u"Delete"_s, store));
    XLOGOUT_KALDERIX();
}

} // namespace
