#include "platform/users/editor.h"

#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace users;

namespace {

TEST(UserEditor, AddsChangesAndRemovesUsersAndSetsCodes)
{
    const ProgramFolder folder;
    Store store(u"USERS.CFG"_s, {.operations = 1, .memory = 8192, .pause = 0});
    ASSERT_TRUE(store.createWithoutUsers());

    ScriptedBoxes boxes;
    boxes.expectPrompt(u"New user"_s,
                       {u"Ana"_s, u"aaa"_s, u"aaa"_s, QString()}); // the first one must be an administrator
    boxes.expectPrompt(u"New user"_s, {u"Ana"_s, u"aaa"_s, u"aaa"_s});
    boxes.expectPrompt(u"New user"_s, {u"Boris Šćepanović"_s, u"bbb"_s, u"bbb"_s});
    boxes.expectPrompt(u"New user"_s, {u"Vera"_s, u"vvv"_s, u"vvv"_s});
    boxes.expectPrompt(u"Korisnik 5"_s, {u"Vera Ilić"_s});
    boxes.expectPrompt(u"New control code"_s, {u"1"_s, u"1"_s});
    boxes.expect(u"Boris"_s, 2);
    boxes.expect(u"Boris"_s, 1);
    boxes.expect(u"Ana"_s, 1);
    boxes.expect(u"administrator"_s);
    WindowSteps steps{{.window = u"Users"_s, .keys = u"{Ins}{Ins}{Ins}{Enter}"_s},
                      {.window = u"Users"_s, .click = u"Nivo 6"_s},
                      {.window = u"Users"_s, .picture = u"users"_s, .keys = u"{Up}{Del}{Del}{Up}{Del}{Esc}"_s}};
    editUsers(store);

    EXPECT_EQ(store.users(), (std::vector<User>{{3, u"Ana"_s, administrator}, {5, u"Vera Ilić"_s, 1}}));
    EXPECT_TRUE(store.check(u"Vera Ilić"_s, u"vvv"_s));
    EXPECT_TRUE(store.checkCode(6, u"1"_s));

    // Readings hold two digits. When all numbers were given, one of those who left is given again, if that is wanted.
    ASSERT_TRUE(store.setUser({lastNumber, u"Zoran"_s, 1}, u"z"_s));
    boxes.expect(u"All numbers up to 99 have been given. The readings of who had number 4"_s, 0);
    boxes.expect(u"All numbers up to 99 have been given. The readings of who had number 4"_s, 1);
    boxes.expectPrompt(u"New user"_s, {u"Iva"_s, u"i"_s, u"i"_s});
    WindowSteps more{{.window = u"Users"_s, .keys = u"{Ins}{Ins}{Esc}"_s}};
    editUsers(store);
    EXPECT_EQ(store.users().at(1), (User{4, u"Iva"_s, 1}));

    boxes.expectPrompt(u"Login"_s, {u"Vera Ilić"_s, u"vvv"_s});
    boxes.expect(u"Only an administrator sets users and codes"_s);
    EXPECT_FALSE(editAsAdministrator(store));
}

TEST(UserEditor, WithoutUsersOnlyTheCodesOpenIt)
{
    const ProgramFolder folder;
    Store store(u"USERS.CFG"_s, {.operations = 1, .memory = 8192, .pause = 0});
    ASSERT_TRUE(store.setCode(3, u"three"_s) && store.setCode(6, u"six"_s));

    ScriptedBoxes boxes;
    boxes.expectCode(6, false);
    boxes.expectCode(6, false); // for the first user
    boxes.expectCode(3, true);
    boxes.expectPrompt(u"New control code"_s, {u"1"_s, u"1"_s});
    WindowSteps steps{{.window = u"Users"_s, .click = u"Nivo 6"_s},
                      {.window = u"Users"_s, .keys = u"{Ins}"_s},
                      {.window = u"Users"_s, .click = u"Nivo 3"_s},
                      {.window = u"Users"_s, .keys = u"{Esc}"_s}};
    editUsers(store);

    EXPECT_TRUE(store.users().empty());
    EXPECT_TRUE(store.checkCode(6, u"six"_s));
    EXPECT_TRUE(store.checkCode(3, u"1"_s));
}

} // namespace
