// A real disk that is full, without rights, or loses its files.
#ifdef __linux__
#include "platform/tables/maintenance.h"
#include "platform/tables/storage.h"
#include "platform/text/literals.h"
#include "testing/full_disk.h"
#include "testing/table_items.h"
#include "testing/temporary_folder.h"

#include <QDir>
#include <QFile>
#include <QScopeGuard>
#include <QThread>

#include <csignal>

#include <gtest/gtest.h>
#include <sys/fsuid.h>
#include <sys/stat.h>

using namespace tables;
using namespace items;

namespace {

// Rights mean nothing to the administrator, so he looks at files as somebody else for a while.
class OrdinaryUser {
public:
    OrdinaryUser() : before_(::setfsuid(65534)) {}
    ~OrdinaryUser() { ::setfsuid(uid_t(before_)); }

private:
    int before_;
};

class RealDisk : public testing::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(createTable(folder.path(), layout));
        Table table(folder.path(), layout);
        for (int machine = 3; machine > 0; --machine) {
            Row row = item(table, machine, 1);
            ASSERT_TRUE(table.append(row));
        }
    }

    TemporaryFolder folder;
    const std::vector<RecordNumber> byMachine = {3, 2, 1};
};

} // namespace

TEST_F(RealDisk, WhenFullRefusesWhatDoesNotFitAndKeepsTheRest)
{
    Table table(folder.path(), layout);
    Row row = item(table, 7, 7);
    {
        const FullDisk full(4000);
        Result result;
        while (result)
            result = table.append(row);
        EXPECT_EQ(result, Outcome::Failed);
        EXPECT_TRUE(result.detail().contains(u"APT.DBF"_s)) << result.detail().toStdString();
        EXPECT_EQ(table.orderBy("ROBS_+DTOS(DAT1_)").count(), qint64(table.count()));
    }
    const RecordNumber count = table.count();
    EXPECT_GE(count, 3u);
    EXPECT_TRUE(table.append(row));
    EXPECT_EQ(row.record(), count + 1);
    EXPECT_EQ(table.orderBy("ROBS_+DTOS(DAT1_)").first(), 3u);
}

TEST_F(RealDisk, AFolderWithoutRightsCanStillBeRead)
{
    const QByteArray path = QFile::encodeName(folder.path());
    for (const QString& name : QDir(folder.path()).entryList(QDir::Files))
        ::chmod(QFile::encodeName(folder / name).constData(), 0444);
    ::chmod(path.constData(), 0555);
    {
        const OrdinaryUser user;
        const Table table(folder.path(), layout, Access::Reading);
        ASSERT_TRUE(table) << table.result().detail().toStdString();
        EXPECT_EQ(table.orderBy("ROBS_+DTOS(DAT1_)").records(), byMachine);
        EXPECT_EQ(Table(folder.path(), layout).result(), Outcome::Failed);
        EXPECT_EQ(createTable(folder.path(), layoutOfTwo), Outcome::Failed);
    }
    // The same with an index that cannot be repaired here.
    QFile::setPermissions(folder / u"APT.NTX"_s, QFile::ReadOwner | QFile::WriteOwner);
    folder.write(u"APT.NTX"_s, "broken");
    {
        const OrdinaryUser user;
        EXPECT_EQ(Table(folder.path(), layout, Access::Reading).orderBy("ROBS_+DTOS(DAT1_)").records(), byMachine);
    }
    ::chmod(path.constData(), 0755);
}

TEST_F(RealDisk, TablesStayWritableForTheGroupThatSharesTheFolder)
{
    const mode_t before = ::umask(022);
    const QDir files(folder.path());
    for (const QString& name : {u"TABLES.LCK"_s, u"TABLES.JNL"_s, u"APT.NTX"_s})
        EXPECT_TRUE(QFile::remove(folder / name));
    ::chmod(QFile::encodeName(folder.path()).constData(), 0775);
    ::chmod(QFile::encodeName(folder / u"APT.DBF"_s).constData(), 0660);
    {
        Table table(folder.path(), layout, Access::Exclusive);
        Row row = item(table, 7, 7);
        EXPECT_TRUE(table.append(row) && pack(table) && rebuildIndexes(table));
    }
    ::umask(before);
    EXPECT_GE(files.entryList(QDir::Files).size(), 4);
    for (const QFileInfo& file : files.entryInfoList(QDir::Files)) {
        EXPECT_TRUE(file.permission(QFile::ReadGroup | QFile::WriteGroup)) << file.fileName().toStdString();
        EXPECT_EQ(file.permission(QFile::ReadOther), file.fileName() != u"APT.DBF"_s);
    }
}

TEST_F(RealDisk, LocksHoldAlsoWhenSomebodyRemovesTheLockFile)
{
    Table one(folder.path(), layout), other(folder.path(), layout);
    const RowLock lock = one.lock(1);
    ASSERT_TRUE(QFile::remove(folder / u"TABLES.LCK"_s) && QFile::remove(folder / u"TABLES.JNL"_s));
    QThread::msleep(60); // it is noticed within a twentieth of a second
    const RowLock later = other.lock(2);
    EXPECT_TRUE(later);
    EXPECT_FALSE(Table(folder.path(), layout).lock(2));
    Row row = one.row(1);
    row.set(OPIS_, u"x"_s);
    EXPECT_TRUE(one.store(row));
    EXPECT_EQ(other.store(row), Outcome::Held);
    EXPECT_FALSE(Table(folder.path(), layout).lock(1));
}

TEST_F(RealDisk, AFolderThatWasAwayComesBackWithItsLocks)
{
    const QString data = folder / u"data"_s, away = folder / u"away"_s;
    ASSERT_TRUE(QDir().mkdir(data) && QFile::copy(folder / u"APT.DBF"_s, data + u"/APT.DBF"_s));
    Table table(data, layout);
    const RowLock lock = table.lock(1);
    Row row = table.row(1);
    row.set(OPIS_, u"x"_s);
    ASSERT_TRUE(QDir().rename(data, away));
    QThread::msleep(60); // it is noticed within a twentieth of a second
    EXPECT_EQ(table.store(row), Outcome::Failed);
    ASSERT_TRUE(QDir().rename(away, data));
    QThread::msleep(60);
    EXPECT_TRUE(table.store(row));
    EXPECT_FALSE(Table(data, layout).lock(1));
}

TEST_F(RealDisk, NothingIsWrittenIntoAFileThatIsGone)
{
    Table table(folder.path(), layout);
    Row row = table.row(1);
    row.set(OPIS_, u"x"_s);
    const QByteArray backup = folder.read(u"APT.DBF"_s);
    ASSERT_TRUE(QFile::remove(folder / u"APT.DBF"_s));
    EXPECT_EQ(table.store(row), Outcome::Failed);
    folder.write(u"APT.DBF"_s, backup);
    EXPECT_EQ(table.store(row), Outcome::Failed) << "a copy was put back; the open table is not that file";
    EXPECT_TRUE(Table(folder.path(), layout).store(row));

    ASSERT_TRUE(QDir(folder.path()).removeRecursively());
    QThread::msleep(60);
    EXPECT_EQ(table.append(row), Outcome::Failed);
    EXPECT_EQ(Table(folder.path(), layout).result(), Outcome::Missing);
}

#endif
