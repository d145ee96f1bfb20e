#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>
#include <QFile>

#include <gtest/gtest.h>

#ifdef Q_OS_WIN
#include <windows.h>
#endif

using namespace users;

namespace {

const Cost little{.operations = 1, .memory = 8192, .pause = 0};
const User ana{3, u"Ana"_s, administrator};
const User boris{4, u"Boris"_s, 1};

class Access : public testing::Test {
protected:
    Access() { boxes.askRealCodes(); }
    ~Access() override { XLOGOUT_KALDERIX(); }

    void setUp()
    {
        ASSERT_TRUE(store.setUser(ana, u"aaa"_s));
        ASSERT_TRUE(store.setUser(boris, u"bbb"_s));
    }

    ProgramFolder folder;
    Store store{u"USERS.CFG"_s, little};
    ScriptedBoxes boxes;
};

TEST_F(Access, AsksNobodyWhereNobodyIsSetUp)
{
    ASSERT_TRUE(store.createWithoutUsers());
    EXPECT_EQ(XLOGIN_KALDERIX(store), User());
    EXPECT_FALSE(folder.has(u"USER.TMP"_s));
}

TEST_F(Access, LogsInOnlyWithTheRightPassword)
{
    setUp();
    boxes.expectPrompt(u"Login"_s, {u"Boris"_s, u"aaa"_s});
    boxes.expectPrompt(u"Login"_s, {u"boris"_s, u"bbb"_s});
    EXPECT_EQ(XLOGIN_KALDERIX(store), boris);
    EXPECT_EQ(currentUser(), boris);
    EXPECT_EQ(folder.read(u"USER.TMP"_s), "4|Boris|1");

    for (int i = 0; i < 3; ++i)
        boxes.expectPrompt(u"Login"_s, {u"Ana"_s, u"bbb"_s});
    boxes.expect(u"STOP"_s);
    EXPECT_EQ(XLOGIN_KALDERIX(store), std::nullopt);
    EXPECT_EQ(currentUser(), User());
    boxes.cancelPrompt(u"Login"_s);
    EXPECT_EQ(XLOGIN_KALDERIX(store), std::nullopt);
    EXPECT_EQ(folder.read(u"USER.TMP"_s), "0|*|1");

    boxes.expectPrompt(u"Login"_s, {u"Ana"_s, u"aaa"_s});
    EXPECT_EQ(XLOGIN_KALDERIX(store), ana);
    XLOGOUT_KALDERIX();
    EXPECT_EQ(folder.read(u"USER.TMP"_s), "0|*|1");
}

TEST_F(Access, AsksForTheFirstUserWhenAUsedFolderHasLostItsFile)
{
    boxes.cancelPrompt(u"First user"_s);
    EXPECT_EQ(XLOGIN_KALDERIX(store), std::nullopt);
    EXPECT_EQ(store.state(), Store::State::Missing);

    boxes.expectPrompt(u"First user"_s, {u"Ana"_s, u"aaa"_s, u"aab"_s});
    boxes.expectPrompt(u"First user"_s, {u"Ana"_s, u"aaa"_s, u"aaa"_s});
    EXPECT_EQ(XLOGIN_KALDERIX(store), ana);
    EXPECT_EQ(folder.read(u"USER.TMP"_s), "3|Ana|4");

#ifdef Q_OS_WIN
    const HANDLE kept = CreateFileW((folder / u"USERS.CFG"_s).toStdWString().c_str(), GENERIC_READ, 0, nullptr,
                                    OPEN_EXISTING, 0, nullptr);
    boxes.expect(u"Another program still has this open"_s);
    EXPECT_EQ(XLOGIN_KALDERIX(store), std::nullopt);
    CloseHandle(kept);
#endif
    folder.write(u"USERS.CFG"_s, "{");
    boxes.expect(u"The file of users is damaged"_s);
    EXPECT_EQ(XLOGIN_KALDERIX(store), std::nullopt);
    ASSERT_TRUE(QFile::remove(folder / u"USERS.CFG"_s) && QDir(folder.path()).mkdir(u"USERS.CFG"_s));
    boxes.expect(u"The file of users may not be read"_s); // nor can this one, by anybody
    EXPECT_EQ(XLOGIN_KALDERIX(store), std::nullopt);
}

TEST_F(Access, CodesAreSetAtTheirFirstUseAndAskedFromThenOn)
{
    ASSERT_TRUE(store.createWithoutUsers());
    boxes.cancelPrompt(u"New control code"_s);
    EXPECT_FALSE(C__SIFRA(3, {}, store));
    boxes.expectPrompt(u"New control code"_s, {u"12"_s, u"13"_s});
    boxes.expectPrompt(u"New control code"_s, {u"12"_s, u"12"_s});
    EXPECT_TRUE(C__SIFRA(3, {}, store));
    boxes.expectPrompt(u"New control code"_s, {u"77"_s, u"77"_s, u"1"_s}); // for all levels
    boxes.expectPrompt(u"The present one"_s, {u"12"_s});
    EXPECT_TRUE(C__SIFRA(u"7"_s, u"Password:"_s, store));

    for (const int level : levels) {
        boxes.expectPrompt(u"Delete"_s, {u"77"_s});
        EXPECT_TRUE(C__SIFRA(level, u"Delete"_s, store)) << level;
    }
    for (int i = 0; i < 3; ++i)
        boxes.expectPrompt(u"Control code"_s, {u"12"_s});
    boxes.expect(u"STOP"_s);
    EXPECT_FALSE(C__SIFRA(3, {}, store));
    boxes.cancelPrompt(u"Control code"_s);
    EXPECT_FALSE(C__SIFRA(3, {}, store));
    EXPECT_FALSE(C__SIFRA(u"x"_s, {}, store));
}

TEST_F(Access, OnlyAnAdministratorSetsCodesOnceThereAreUsers)
{
    setUp();
    boxes.cancelPrompt(u"Login"_s); // nobody has logged in, as where they were set up only now
    EXPECT_FALSE(C__SIFRA(1, {}, store));
    boxes.expectPrompt(u"Login"_s, {u"Boris"_s, u"bbb"_s});
    boxes.expect(u"administrator"_s);
    EXPECT_FALSE(C__SIFRA(1, {}, store));
    boxes.expect(u"administrator"_s); // he is known now
    EXPECT_FALSE(C__SIFRA(1, {}, store));
    XLOGOUT_KALDERIX();
    boxes.expectPrompt(u"Login"_s, {u"Ana"_s, u"aaa"_s});
    boxes.expectPrompt(u"New control code"_s, {u"12"_s, u"12"_s});
    EXPECT_TRUE(C__SIFRA(1, {}, store));
}

} // namespace
