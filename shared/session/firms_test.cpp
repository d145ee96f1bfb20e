#include "shared/session/firms.h"

#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/program_folder.h"

#include <QDir>

#include <thread>

#include <gtest/gtest.h>

#ifdef Q_OS_WIN
#include <windows.h>
#endif

using namespace session;

namespace {

class NewYear : public testing::Test {
protected:
    NewYear()
    {
        tables::Table machines(old.data.folder, database::APS);
        tables::Row machine = machines.blank();
        machine.set(database::ROBS_, u"00123"_s);
        EXPECT_TRUE(machines.append(machine));
    }

    QString inFirm() const
    {
        return QDir(program / u"FIRME/FIRMA-01"_s).entryList(QDir::AllEntries | QDir::NoDotAndDotDot).join(u' ');
    }

    ProgramFolder program;
    const Created old = newFirm(program / u"FIRME"_s, u"Alfa"_s, 2026);
};

TEST_F(NewYear, TakesThePlaceOfAnEmptyOneOnlyWhenNobodyWorksInThat)
{
    const QString next = program / u"FIRME/FIRMA-01/2027"_s;
    ASSERT_TRUE(QDir().mkdir(next) && tables::createTable(next, database::APS));
    {
        const tables::Table open(next, database::APS);
        EXPECT_TRUE(newYear(old.data, 2027).result == tables::Outcome::Held);
        EXPECT_EQ(inFirm(), u"2026 2027");
    }
    EXPECT_TRUE(newYear(old.data, 2027).result);
    EXPECT_EQ(inFirm(), u"2026 2027 2027.OLD");
    EXPECT_EQ(tables::Table(next, database::APS).count(), 1);
}

TEST_F(NewYear, AFirmThatCouldNotBeMadeLeavesItsNumberToTheNext)
{
    ASSERT_TRUE(QDir().mkdir(program / u"FIRME/FIRMA-02"_s)); // somebody looked into it, so it could not be removed
    EXPECT_EQ(newFirm(program / u"FIRME"_s, u"Beta"_s, 2026).data.firm, u"02"_s);
    EXPECT_EQ(newFirm(program / u"FIRME"_s, u"Gama"_s, 2026).data.firm, u"03"_s);
    ASSERT_TRUE(QDir(program / u"FIRME/FIRMA-03/2026"_s).removeRecursively()); // its disk is not connected
    EXPECT_EQ(newFirm(program / u"FIRME"_s, u"Delta"_s, 2026).data.firm, u"04"_s);
}

#ifdef Q_OS_WIN
// Programs that look for viruses, index files or copy them elsewhere open each new one at once.
TEST_F(NewYear, WaitsForWhoLooksIntoItsFolderAndElseNamesTheFolder)
{
    const QString unfinished = program / u"FIRME/FIRMA-01/2027.NEW"_s;
    const auto makeWhileHeld = [&](int milliseconds) {
        std::thread other([&] {
            HANDLE folder;
            do
                folder = CreateFileW(unfinished.toStdWString().c_str(), FILE_LIST_DIRECTORY,
                                     FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING,
                                     FILE_FLAG_BACKUP_SEMANTICS, nullptr);
            while (folder == INVALID_HANDLE_VALUE);
            Sleep(milliseconds);
            CloseHandle(folder);
        });
        const tables::Result result = newYear(old.data, 2027).result;
        other.join();
        return result;
    };
    EXPECT_TRUE(makeWhileHeld(20'000).detail().contains(u"2027.NEW"_s));
    EXPECT_TRUE(makeWhileHeld(3000));
    EXPECT_EQ(inFirm(), u"2026 2027");
}
#endif

} // namespace
