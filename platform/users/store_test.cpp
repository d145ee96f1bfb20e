#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "testing/program_folder.h"

#include <QFileInfo>
#include <QLockFile>

#include <gtest/gtest.h>

using namespace users;

namespace {

const Cost little{.operations = 1, .memory = 8192, .pause = 0};
const User ana{3, u"Ana Šarić"_s, administrator};
const User boris{4, u"Boris"_s, 1};

class StoreTest : public testing::Test {
protected:
    ProgramFolder folder;
    Store store{u"USERS.CFG"_s, little};
};

TEST_F(StoreTest, KeepsUsersAndCodesAsHashesForItsOwnerAlone)
{
    EXPECT_EQ(store.state(), Store::State::Missing);
    ASSERT_TRUE(store.createWithoutUsers());
    EXPECT_EQ(store.state(), Store::State::Empty);
    ASSERT_TRUE(store.setUser(ana, u"tajna reč"_s));
    ASSERT_TRUE(store.setUser(boris, u"lozinka2"_s));
    ASSERT_TRUE(store.setCode(3, u"4711"_s));
    EXPECT_FALSE(store.createWithoutUsers()); // never over an existing one

    const Store again(u"USERS.CFG"_s, little);
    EXPECT_EQ(again.state(), Store::State::HasUsers);
    EXPECT_EQ(again.users(), (std::vector{ana, boris}));
    EXPECT_EQ(again.check(u"ana šarić"_s, u"tajna reč"_s), ana);
    EXPECT_EQ(again.check(u"Ana Šarić"_s, u"lozinka2"_s), std::nullopt);
    EXPECT_EQ(again.check(u"Niko"_s, u""_s), std::nullopt);
    EXPECT_TRUE(again.checkCode(3, u"4711"_s));
    EXPECT_FALSE(again.checkCode(3, u""_s));
    EXPECT_FALSE(again.checkCode(1, u"4711"_s));

    const QByteArray file = folder.read(u"USERS.CFG"_s);
    for (const char* secret : {"tajna", "lozinka2", "4711"})
        EXPECT_FALSE(file.contains(secret));
    EXPECT_EQ(file.count("$argon2id$"), 3);
#ifdef Q_OS_UNIX
    const QFile::Permissions others = QFile::ReadGroup | QFile::ReadOther | QFile::WriteGroup | QFile::WriteOther;
    EXPECT_FALSE(QFileInfo(folder / u"USERS.CFG"_s).permissions() & others);
    // People with accounts of their own at the computer who share the folder log in there, too.
    const QFile::Permissions shared = QFileInfo(folder.path()).permissions() | QFile::WriteGroup;
    ASSERT_TRUE(QFile::setPermissions(folder.path(), shared) && store.setCode(5, u"5"_s));
    EXPECT_EQ(QFileInfo(folder / u"USERS.CFG"_s).permissions() & others, QFile::ReadGroup | QFile::WriteGroup);
#endif
}

TEST_F(StoreTest, AlwaysLeavesAnAdministratorAmongItsUsers)
{
    EXPECT_FALSE(store.setUser(boris, u"x"_s));
    ASSERT_TRUE(store.setUser(ana, u"x"_s));
    ASSERT_TRUE(store.setUser(boris, u"x"_s));
    EXPECT_FALSE(store.setUser({ana.number, ana.name, 1}, {}));
    EXPECT_FALSE(store.removeUser(ana.number));
    EXPECT_TRUE(store.removeUser(boris.number));
    EXPECT_FALSE(store.removeUser(boris.number));
    EXPECT_TRUE(store.removeUser(ana.number)); // the last one: open to everybody again
    EXPECT_EQ(store.state(), Store::State::Empty);
}

TEST_F(StoreTest, GivesNobodyTheNumberOfOneWhoLeft)
{
    EXPECT_EQ(store.nextNumber(), firstNumber);
    ASSERT_TRUE(store.setUser(ana, u"x"_s));
    ASSERT_TRUE(store.setUser(boris, u"x"_s));
    ASSERT_TRUE(store.removeUser(boris.number) && store.setCode(1, u"1"_s) && store.setUser(ana, {}));
    EXPECT_EQ(store.nextNumber(), boris.number + 1);
    Store colleague(folder / u"USERS.CFG"_s, little); // who has opened the same form
    EXPECT_EQ(store.setUser({0, u"Iva"_s, 1}, u"i"_s), boris.number + 1);
    EXPECT_EQ(colleague.setUser({0, u"Mira"_s, 1}, u"m"_s), boris.number + 2);
    EXPECT_EQ(colleague.setUser({0, u"Iva"_s, 1}, u"m"_s), 0);
    EXPECT_TRUE(store.check(u"Iva"_s, u"i"_s) && !store.wasGiven(store.nextNumber()));
    ASSERT_TRUE(store.setUser({lastNumber, u"Vera"_s, 1}, u"x"_s) && store.removeUser(lastNumber));
    EXPECT_TRUE(store.nextNumber() == boris.number && store.wasGiven(boris.number)) << "when there is no other";
}

TEST_F(StoreTest, ChangesNothingWhileAnotherProgramDoes)
{
    ASSERT_TRUE(store.setUser(ana, u"x"_s));
    QLockFile other(folder / u"USERS.CFG.lock"_s);
    ASSERT_TRUE(other.lock());
    EXPECT_EQ(store.setUser(boris, u"x"_s), 0);
    EXPECT_EQ(store.users(), std::vector{ana});
}

TEST_F(StoreTest, RefusesUsersThatCannotBeToldApart)
{
    ASSERT_TRUE(store.setUser(ana, u"x"_s));
    for (const User& user : {User{5, u"ANA ŠARIĆ"_s, 1}, User{5, u" "_s, 1}, User{5, u"a|b"_s, 1},
                             User{-1, u"Vera"_s, 1}, User{100, u"Vera"_s, 1}})
        EXPECT_FALSE(store.setUser(user, u"x"_s)) << user.name.toStdString();
    EXPECT_FALSE(store.setUser(boris, {})); // a new user without a password
    EXPECT_TRUE(store.setUser({ana.number, u"Ana"_s, administrator}, {}));
    EXPECT_TRUE(store.check(u"Ana"_s, u"x"_s));
}

TEST_F(StoreTest, LetsNobodyPassWhenTheFileIsDamaged)
{
    ASSERT_TRUE(store.setUser(ana, u"x"_s));
    const QByteArray whole = folder.read(u"USERS.CFG"_s);
    for (const QByteArray& damaged :
         {QByteArray(), whole.left(whole.size() / 2), QByteArray("{}"),
          QByteArray(whole).replace("\"last\"", "\"first\""), QByteArray(whole).replace("\"password\"", "\"passw\"")}) {
        folder.write(u"USERS.CFG"_s, damaged);
        EXPECT_EQ(store.state(), Store::State::Damaged);
        EXPECT_FALSE(store.check(u"Ana Šarić"_s, u"x"_s));
        EXPECT_FALSE(store.setCode(1, u"1"_s));
        EXPECT_EQ(folder.read(u"USERS.CFG"_s), damaged);
    }
}

} // namespace
