#include "platform/tables/table.h"

#include "platform/tables/batch.h"
#include "platform/tables/engine/folder.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "testing/drive_c.h"
#include "testing/table_items.h"
#include "testing/temporary_folder.h"

#include <QScopeGuard>

#include <algorithm>
#include <thread>

#include <gtest/gtest.h>

#ifdef Q_OS_WIN
#include <windows.h>
#endif

using namespace tables;
using namespace items;

namespace {

class TableTest : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(createTable(folder.path(), layoutOfTwo)); }

    Table open(Access access = Access::Shared) { return Table(folder.path(), layoutOfTwo, access); }

    void add(Table& table, std::initializer_list<std::pair<int, int>> machinesAndDays)
    {
        for (const auto& [machine, day] : machinesAndDays) {
            Row row = item(table, machine, day);
            ASSERT_TRUE(table.append(row));
        }
    }

    TemporaryFolder folder;
};

using Records = std::vector<RecordNumber>;

QString machine(int number)
{
    return QString::number(number).rightJustified(5, u'0');
}

} // namespace

#ifdef Q_OS_WIN
TEST_F(TableTest, IsWaitedForWhileAnotherProgramKeepsItsFileToItself)
{
    const std::wstring name = (folder / u"APT.DBF"_s).toStdWString();
    const HANDLE kept = CreateFileW(name.c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr);
    ASSERT_NE(kept, INVALID_HANDLE_VALUE);
    std::thread other([&] {
        Sleep(300);
        CloseHandle(kept);
    });
    const Table table = open();
    EXPECT_TRUE(table) << table.result().detail().toStdString();
    other.join();
}

TEST_F(TableTest, SaysThatAnotherProgramKeepsItsFileToItself)
{
    const std::wstring name = (folder / u"APT.DBF"_s).toStdWString();
    const HANDLE kept = CreateFileW(name.c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr);
    ASSERT_NE(kept, INVALID_HANDLE_VALUE);
    const QString why = open().result().detail();
    CloseHandle(kept);
    EXPECT_TRUE(why.contains(u"Another program still has this open"_s)) << why.toStdString();
}
#endif

TEST_F(TableTest, KeepsRowsAndOrdersOverAClose)
{
    {
        Table table = open();
        ASSERT_TRUE(table) << table.result().detail().toStdString();
        add(table, {{2, 5}, {1, 9}, {2, 1}, {1, 9}, {3, 0}});
        EXPECT_EQ(table.orderBy("robs_ + dtos( dat1_ )").records(), (Records{2, 4, 3, 1, 5}));
        EXPECT_TRUE(table.close());
    }
    Table table = open();
    EXPECT_EQ(table.count(), 5u);
    EXPECT_EQ(table.row(3).text(ROBS_), u"00002"_s);
    EXPECT_EQ(table.row(3).date(DAT1_), firstDay.addDays(1));
    EXPECT_FALSE(table.row(6).exists());
    EXPECT_EQ(table.row(6).whole(ULAZ1_), 0);
    EXPECT_EQ(table.recordOrder().records(), (Records{1, 2, 3, 4, 5}));

    const Order order = table.orderBy("ROBS_+DTOS(DAT1_)");
    EXPECT_EQ(order.records(), (Records{2, 4, 3, 1, 5}));
    EXPECT_EQ(table.orderBy("DTOS(DAT1_)", true).records(), (Records{2, 4, 1, 3, 5}))
        << "newest first, equal ones as stored";
    EXPECT_EQ(table.orderBy("DTOS(DAT1_)").records(), (Records{5, 3, 1, 2, 4})) << "a private order";

    EXPECT_EQ(order.lastOfEach(), (Records{4, 1, 5}));
    EXPECT_EQ(table.orderBy("ROBS_+STR(ULAZ1_)").lastOfEach(), (Records{4, 1, 5})) << "a private order";

    const Order ofTwo = order.range({machine(2)});
    EXPECT_EQ(ofTwo.records(), (Records{3, 1}));
    EXPECT_EQ(ofTwo.lastOfEach(), (Records{1}));
    EXPECT_EQ(ofTwo.first(), 3u);
    EXPECT_EQ(ofTwo.last(), 1u);
    EXPECT_EQ(ofTwo.after(3), 1u);
    EXPECT_EQ(ofTwo.after(1), 0u);
    EXPECT_EQ(ofTwo.after(3, -1), 0u);
    EXPECT_EQ(ofTwo.after(2, 0), 0u) << "not in the range";
    EXPECT_EQ(order.range({machine(7)}).first(), 0u);
    EXPECT_EQ(order.range({machine(7)}).last(), 0u);
    EXPECT_EQ(order.range({machine(3)}).last(), 5u);
}

TEST_F(TableTest, SeeksBeginningsAndNextGreaterKeys)
{
    Table table = open();
    add(table, {{1, 3}, {1, 8}, {3, 1}, {3, 5}});
    const QDate day = firstDay.addDays(5);
    for (const Order& order : {table.orderBy("ROBS_+DTOS(DAT1_)"), table.orderBy("ROBS_+DTOS(DAT1_)+OPIS_")}) {
        EXPECT_EQ(order.seek({machine(3)}), 3u);
        EXPECT_EQ(order.seek({machine(3), day}), 4u);
        EXPECT_EQ(order.seek({machine(1), day}), 0u);
        EXPECT_EQ(order.seekNext({machine(1), day}), 2u);
        EXPECT_EQ(order.seekNext({machine(2)}), 3u);
        EXPECT_EQ(order.seekNext({machine(4)}), 0u);
        EXPECT_EQ(order.range({machine(1)}).seekNext({machine(1), firstDay.addDays(20)}), 0u) << "outside the range";
    }
    const Order newestFirst = table.orderBy("DTOS(DAT1_)", true);
    EXPECT_EQ(newestFirst.seek({day}), 4u);
    EXPECT_EQ(newestFirst.seekNext({firstDay.addDays(6)}), 4u);
}

TEST_F(TableTest, AStoreMovesTheRowInEveryOrderAndWritesOnlyWhatChanged)
{
    Table table = open(), neighbour = open();
    add(table, {{1, 1}, {2, 2}, {3, 3}});
    const Order order = table.orderBy("ROBS_+DTOS(DAT1_)");
    const Order privateOrder = neighbour.orderBy("OPIS_+ROBS_");
    EXPECT_EQ(privateOrder.records(), (Records{1, 2, 3}));

    Row mine = table.row(1), his = neighbour.row(1);
    mine.set(ROBS_, u"00009"_s);
    his.set(OPIS_, u"Čitanje"_s);
    const quint64 before = neighbour.changeNumber();
    ASSERT_TRUE(table.store(mine));
    EXPECT_NE(neighbour.changeNumber(), before);
    Batch unchanged(folder.path());
    unchanged.store(neighbour, his, true);
    EXPECT_EQ(unchanged.commit(), Outcome::Changed) << "he asked for the row as he had read it";
    ASSERT_TRUE(neighbour.store(his));

    EXPECT_EQ(table.row(1).text(ROBS_) + table.row(1).text(OPIS_), u"00009Čitanje"_s);
    EXPECT_EQ(order.records(), (Records{2, 3, 1}));
    EXPECT_EQ(neighbour.orderBy("ROBS_+DTOS(DAT1_)").records(), (Records{2, 3, 1}));
    EXPECT_EQ(privateOrder.records(), (Records{2, 3, 1}));
    EXPECT_EQ(neighbour.orderBy("DTOS(DAT1_)", true).records(), (Records{3, 2, 1}));

    Row none = table.row(99);
    none.set(OPIS_, u"x"_s);
    EXPECT_EQ(table.store(none), Outcome::Missing);
}

TEST_F(TableTest, LocksExcludeOtherOpensOfTheSameProcess)
{
    Table one = open(), other = open();
    add(one, {{1, 1}, {2, 2}});
    RowLock lock = one.lock(1);
    ASSERT_TRUE(lock);
    EXPECT_TRUE(one.lock(1)) << "an own lock is no obstacle";
    EXPECT_FALSE(other.lock(1));
    EXPECT_TRUE(other.lock(2));
    Row row = other.row(1);
    row.set(OPIS_, u"x"_s);
    EXPECT_EQ(other.store(row), Outcome::Held);
    EXPECT_TRUE(one.store(row));
    lock.release();
    EXPECT_TRUE(other.lock(1));

    EXPECT_EQ(open(Access::Exclusive).result(), Outcome::Held);
    EXPECT_TRUE(one.close() && other.close());
    Table alone = open(Access::Exclusive);
    EXPECT_TRUE(alone);
    EXPECT_EQ(open().result(), Outcome::Held);
    EXPECT_EQ(open(Access::Reading).result(), Outcome::Held);
}

TEST_F(TableTest, AnAppendMayDependOnTheRowsThatAreThere)
{
    Table table = open(), other = open();
    const auto nextFree = [](Table& from) {
        return [&from](Row& row) {
            const Order codes = from.orderBy("ROBS_+DTOS(DAT1_)");
            const RecordNumber last = codes.last();
            row.set(ROBS_, machine(from.row(last).text(ROBS_).toInt() + 1));
            return from.count() < 4;
        };
    };
    for (int i = 0; i < 2; ++i) {
        Row row = table.blank(), his = other.blank();
        ASSERT_TRUE(table.append(row, nextFree(table)));
        ASSERT_TRUE(other.append(his, nextFree(other)));
        EXPECT_EQ(his.record(), row.record() + 1);
    }
    EXPECT_EQ(table.row(4).text(ROBS_), u"00004"_s);
    Row refused = table.blank();
    EXPECT_EQ(table.append(refused, nextFree(table)), Outcome::Changed);
    EXPECT_EQ(table.count(), 4u);
}

TEST_F(TableTest, ABatchMayDependOnTheRowsThatAreThere)
{
    Table table = open();
    Batch batch(folder.path());
    bool isAlone = false;
    ASSERT_TRUE(batch.commit([&] {
        isAlone = Folder(usedStorage(), folder.path()).isWrittenByOther();
        batch.append(table, item(table, int(table.count()) + 1, 1));
    }));
    EXPECT_TRUE(isAlone);
    EXPECT_EQ(table.count(), 1u);
}

TEST_F(TableTest, ACursorFindsOneRowAfterTheOther)
{
    Table table = open();
    EXPECT_EQ(Cursor(table).row().text(ROBS_), QString());
    add(table, {{3, 1}, {1, 1}, {2, 1}});
    Cursor cursor(table, table.orderBy("ROBS_+DTOS(DAT1_)"));
    EXPECT_EQ(cursor.record(), 2u);
    const auto isLater = [](const Row& row) { return row.text(ROBS_) > u"00001"; };
    EXPECT_TRUE(cursor.locate(isLater));
    EXPECT_EQ(cursor.record(), 3u);
    EXPECT_TRUE(cursor.locateNext(isLater));
    EXPECT_EQ(cursor.record(), 1u);
    EXPECT_FALSE(cursor.locateNext(isLater));
    EXPECT_EQ(cursor.record(), 0u);
}

TEST_F(TableTest, AWorkTableInMemoryBehavesTheSame)
{
    Table table = Table::inMemory(layoutOfTwo);
    ASSERT_TRUE(table) << table.result().detail().toStdString();
    add(table, {{2, 5}, {1, 9}, {2, 1}});
    Row row = table.row(2);
    row.set(ROBS_, u"00003"_s);
    EXPECT_TRUE(table.store(row));
    EXPECT_EQ(table.orderBy("ROBS_+DTOS(DAT1_)").records(), (Records{3, 1, 2}));
    Order order = table.recordOrder();
    table = Table();
    EXPECT_EQ(order.count(), 0) << "the table is gone";
}

TEST_F(TableTest, ACopyKeepsRowsAndNumbersWhateverBecomesOfTheTable)
{
    Table table = open();
    add(table, {{2, 5}, {1, 9}, {2, 1}});
    Row row = table.row(1);
    row.setMarkedDeleted(true);
    EXPECT_TRUE(table.store(row));
    const Table copy = Table::copyOf(folder.path(), layoutOfTwo);
    ASSERT_TRUE(copy) << copy.result().detail().toStdString();
    EXPECT_TRUE(table.close());
    table = open(Access::Exclusive);
    ASSERT_TRUE(table) << "the copy holds nothing";
    EXPECT_TRUE(pack(table));
    EXPECT_EQ(copy.orderBy("ROBS_+DTOS(DAT1_)").records(), (Records{2, 3, 1}));
    EXPECT_TRUE(copy.row(1).markedDeleted());
    EXPECT_EQ(Table::copyOf(folder.path(), layoutOfTwo).result(), Outcome::Held);
}

TEST_F(TableTest, RepairsAnIndexThatIsMissingOrBelongsToOtherRows)
{
    const auto records = [&] { return open().orderBy("ROBS_+DTOS(DAT1_)").records(); };
    {
        Table table = open();
        add(table, {{3, 1}, {2, 1}, {1, 1}});
    }
    const QByteArray index = folder.read(u"APT.NTX"_s), rows = folder.read(u"APT.DBF"_s);
    ASSERT_TRUE(QFile::remove(folder / u"APT.NTX"_s));
    EXPECT_EQ(records(), (Records{3, 2, 1}));
    folder.write(u"APT.NTX"_s, "no index at all");
    EXPECT_EQ(records(), (Records{3, 2, 1}));

    // A foreign program changes a code and knows nothing of our numbers.
    QByteArray changed = rows;
    changed.replace("00003", "00000");
    folder.write(u"APT.DBF"_s, changed);
    folder.write(u"APT.NTX"_s, index);
    EXPECT_EQ(records(), (Records{1, 3, 2}));
    EXPECT_EQ(folder.read(u"APT.DBF"_s).mid(32), changed.mid(32)) << "a repair touches no row";
}

TEST_F(TableTest, KeepsAllRowsOfAForeignProgram)
{
    {
        Table table = open();
        add(table, {{3, 1}, {2, 1}, {1, 1}});
    }
    // It fills texts with zeros, and where we keep our numbers it has its own.
    QByteArray foreign = folder.read(u"APT.DBF"_s);
    foreign.replace(12, 16, QByteArray("\1\2\3\4\5\6\7\1\2\3\4\5\2\0\0\0", 16));
    foreign.replace("00002  ", QByteArray("00002\0\0", 7));
    folder.write(u"APT.DBF"_s, foreign);
    Table table = open();
    EXPECT_EQ(table.orderBy("ROBS_+DTOS(DAT1_)").records(), (Records{3, 2, 1}));
    add(table, {{0, 1}});
    EXPECT_EQ(open().orderBy("ROBS_+DTOS(DAT1_)").records(), (Records{4, 3, 2, 1}));
}

TEST_F(TableTest, FindsAFileWhateverItsLetterCase)
{
    {
        Table table = open();
        add(table, {{1, 1}});
    }
    ASSERT_TRUE(QFile::rename(folder / u"APT.DBF"_s, folder / u"apt.dbf"_s));
    EXPECT_TRUE(tableExists(folder.path(), layout));
    EXPECT_EQ(createTable(folder.path(), layout), Outcome::Held) << "no empty table comes in its place";
    EXPECT_EQ(open().count(), 1u);
    EXPECT_EQ(Table(folder / u"apt"_s, Access::Reading).count(), 1u) << "a missing extension is added";
    EXPECT_EQ(Table(folder / u"none"_s, Access::Reading).result(), Outcome::Missing);
    EXPECT_EQ(Table(u"apt.dbf"_s, Access::Reading).result(), Outcome::Missing) << "the folder is always said";
}

TEST_F(TableTest, RefusesDamagedFilesAndLeavesThemAlone)
{
    {
        Table table = open();
        add(table, {{1, 1}, {2, 2}});
    }
    const QByteArray sound = folder.read(u"APT.DBF"_s);
    const auto with = [&](int offset, const QByteArray& bytes) {
        return QByteArray(sound).replace(offset, bytes.size(), bytes);
    };
    QByteArray another = sound;
    for (int field = 1; field < 54; ++field) // both are tables of machines, whose code comes first
        another[32 + field * 32] = 'X';
    const struct {
        const char* what;
        QByteArray content;
    } cases[] = {
        {"empty", ""},
        {"another kind of file", QByteArray("%PDF-1.4 ").repeated(100)},
        {"cut in the header", sound.first(100)},
        {"cut in a row", sound.chopped(300)},
        {"more rows than bytes", with(4, "\xFF\xFF\xFF\xFF")},
        {"header length of nothing", with(8, QByteArray(2, '\0'))},
        {"row length of nothing", with(10, QByteArray(2, '\0'))},
        {"another row length", with(10, QByteArray("\x10\x01"))},
        {"unknown field type", with(32 + 11, "M")},
        {"field without width", with(32 + 16, QByteArray(1, '\0'))},
        {"field list without end", with(32 + 54 * 32, "X")},
        {"another table", another},
        {"a copy that broke off", sound.chopped(700) + QByteArray(700, '\0')},
    };
    for (const auto& one : cases) {
        folder.write(u"APT.DBF"_s, one.content);
        for (const Access access : {Access::Shared, Access::Exclusive, Access::Reading})
            EXPECT_EQ(open(access).result(), Outcome::Damaged) << one.what;
        EXPECT_EQ(folder.read(u"APT.DBF"_s), one.content) << one.what;
    }
}

#ifdef Q_OS_UNIX
TEST(TablePaths, AreThoseOfTheSuite)
{
    const TemporaryFolder drive;
    drive.write(u"Roduzuve/other"_s, "");
    const DriveC asC(drive.path());
    const QString folder = u"C:\\RODUZUVE"_s;

    ASSERT_TRUE(createTable(folder, layoutOfTwo));
    EXPECT_TRUE(tableExists(drive / u"Roduzuve"_s, layoutOfTwo));
    EXPECT_TRUE(tableExists(u"c:/roduzuve\\"_s, layoutOfTwo));
    EXPECT_TRUE(Table(folder + u'\\' + QString::fromLatin1(layoutOfTwo.file), Access::Reading).isOpen());
    const Table held(folder, layoutOfTwo, Access::Exclusive);
    EXPECT_TRUE(held.isOpen());
    EXPECT_FALSE(Table(drive / u"Roduzuve"_s, layoutOfTwo).isOpen());
}
#endif
