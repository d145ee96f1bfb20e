#include "testing/failing_disk.h"

#include "platform/tables/batch.h"
#include "platform/tables/change_rows.h"
#include "platform/tables/engine/key.h"
#include "platform/tables/engine/ntx.h"
#include "platform/tables/engine/table_header.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "testing/table_items.h"

#include <algorithm>
#include <map>

#include <gtest/gtest.h>

using namespace tables;
using namespace items;

namespace {

const QString Folder = u"data"_s;
constexpr TableLayout history{"HISTORY.DBF", fields, {}};
constexpr TableLayout fresh{"FRESH.DBF", fields, {}};
constexpr FieldSpec fewFields[] = {{MERVO_, Number, 7}, {ROBS_, Text, 5}};
constexpr TableLayout otherHistory{"HISTORY.DBF", fewFields, {}};
constexpr TableLayout formerHistory{"HISTORY.OLD", fields, {}}; // kept where the structure changes
using Trouble = FailingDisk::Trouble;
using Rows = std::map<std::string, std::vector<QByteArray>>; // all bytes of all rows by table

struct Work {
    const char* name;
    std::function<Result(Table&, Table&)> run;
    Access access = Access::Shared;
};

Row changed(const Table& table, RecordNumber record)
{
    Row row = table.row(record);
    row.set(ROBS_, u"99999"_s);
    (void)row.setWhole(MERVO_, 123);
    return row;
}

const Work works[] = {
    {"store",
     [](Table& table, Table&) {
         Row row = changed(table, 2);
         return table.store(row);
     }},
    {"store over the border of a disk block",
     [](Table& table, Table&) {
         Row row = changed(table, 4);
         return table.store(row);
     }},
    {"append",
     [](Table& table, Table&) {
         Row row = item(table, 3, 3);
         return table.append(row);
     }},
    {"batch",
     [](Table& table, Table& other) {
         Batch batch(Folder);
         for (const RecordNumber record : {1, 4, 9}) {
             batch.append(other, table.row(record));
             batch.store(table, changed(table, record));
         }
         for (int i = 0; i < 5; ++i)
             batch.append(table, item(table, 4, i));
         return batch.commit();
     }},
    {"append many", [](Table& table, Table& other) { return appendRows(other, table); }},
    {"pack", [](Table& table, Table&) { return pack(table, [](const Row& row) { return row.record() % 3 == 0; }); },
     Access::Exclusive},
    {"rewrite two tables",
     [](Table& table, Table& other) {
         other = Table();
         other = Table(Folder, history, Access::Exclusive);
         return !other ? other.result()
                       : rewrite(
                           {{table, [](Row& row) { return row.record() != 3; }}, {other, [](Row&) { return false; }}});
     },
     Access::Exclusive},
    {"change rows of one table while rows leave another",
     [](Table& table, Table& other) {
         if (!table.close() || !other.close())
             return Result(Outcome::Failed);
         return changeRows(Folder, {{history, [](Row& row) { row.set(ROBS_, u"99999"); }},
                                    {layoutOfTwo, {}, [](const Row& row) { return row.record() % 3 == 0; }}});
     }},
    {"create", [](Table&, Table&) { return createTable(Folder, fresh); }},
    {"change the structure",
     [](Table&, Table& other) {
         const Result closed = other.close();
         return closed ? changeStructure(Folder, otherHistory) : closed;
     }},
    {"rebuild indexes", [](Table& table, Table&) { return rebuildIndexes(table); }, Access::Exclusive},
};

std::vector<RecordNumber> recordsByKey(const std::vector<QByteArray>& rows, const IndexSpec& index,
                                       const Structure& structure)
{
    const KeyExpression key = KeyExpression::parse(index.key, structure).value();
    std::vector<std::pair<QByteArray, RecordNumber>> keys;
    for (size_t i = 0; i < rows.size(); ++i)
        keys.emplace_back(key.of(rows[i].constData()), RecordNumber(i + 1));
    std::ranges::sort(keys, [&](const auto& a, const auto& b) {
        return a.first == b.first ? a.second < b.second : (a.first < b.first) != index.descending;
    });
    std::vector<RecordNumber> records;
    std::ranges::transform(keys, std::back_inserter(records), &std::pair<QByteArray, RecordNumber>::second);
    return records;
}

// Rows and orders as the next user of the folder finds them.
Rows look()
{
    Rows rows;
    if (tableExists(Folder, fresh)) {
        rows[fresh.file] = {};
        EXPECT_TRUE(Table(Folder, fresh));
    }
    for (const TableLayout& layout : {layoutOfTwo, history}) {
        const Table table(Folder, layout);
        EXPECT_TRUE(table) << table.result().detail().toStdString();
        std::vector<QByteArray>& all = rows[layout.file];
        table.forEach([&](const Row& row) {
            all.push_back(row.bytes());
            return true;
        });
        for (const IndexSpec& index : layout.indexes)
            EXPECT_EQ(table.orderBy(index.key, index.descending).records(),
                      recordsByKey(all, index, *table.structure()))
                << index.key;
    }
    return rows;
}

class FailingDiskTest : public testing::Test {
protected:
    void SetUp() override
    {
        before_ = useStorage(&prepared_);
        ASSERT_TRUE(createTable(Folder, layoutOfTwo) && createTable(Folder, history));
        Table table(Folder, layoutOfTwo);
        for (int machine = 40; machine > 0; --machine) {
            Row row = item(table, machine, machine);
            ASSERT_TRUE(table.append(row));
        }
        ASSERT_TRUE(table.close());
        Table old(Folder, history);
        Row row = item(old, 77, 7);
        ASSERT_TRUE(old.append(row) && old.close());
    }
    void TearDown() override { useStorage(before_); }

    // Opens, works and closes; tells whether the caller heard "done" all the way.
    static bool isDone(const Work& work)
    {
        try {
            Table table(Folder, layoutOfTwo, work.access), other(Folder, history);
            const bool isWorkDone = table && other && bool(work.run(table, other));
            const bool isSafe(table.close());
            return bool(other.close()) && isSafe && isWorkDone;
        } catch (const ReadFailure&) {
            return false;
        }
    }

    FailingDisk prepared_;
    Storage* before_ = nullptr;
};

} // namespace

TEST_F(FailingDiskTest, LeavesTheOldStateOrTheNewOneWhateverHappensAtAnyCall)
{
    const Rows old = look();
    enum End { Killed, PowerCut, SameProcess };
    const auto end = [](FailingDisk& disk, End how, unsigned seed) {
        if (how == PowerCut)
            disk.restartAfterPowerCut(seed);
        else if (how == Killed)
            disk.restart();
        else
            disk.troubleAt(0, Trouble::None);
    };
    const struct {
        const char* name;
        Trouble trouble;
        End end;
        int repeats;
        Trouble next = Trouble::None; // for the one who comes then and puts right what he finds
        End nextEnd = SameProcess;
    } cases[] = {
        {"killed", Trouble::Stop, Killed, 1},
        {"killed, then one failed call", Trouble::Stop, Killed, 4, Trouble::OneCall},
        {"killed, then a power cut", Trouble::Stop, Killed, 6, Trouble::Stop, PowerCut},
        {"power cut", Trouble::Stop, PowerCut, 6},
        {"one failed call", Trouble::OneCall, SameProcess, 1},
        {"one failed call, then a power cut", Trouble::OneCall, PowerCut, 3},
        {"disk full", Trouble::FromHere, SameProcess, 1},
    };
    const Work nothing{"nothing", [](Table&, Table&) { return Result(); }};
    for (const Work& work : works) {
        const std::unique_ptr<FailingDisk> sound = prepared_.copy();
        useStorage(sound.get());
        ASSERT_TRUE(isDone(work)) << work.name;
        const Rows done = look();
        const bool keepsFormer = tableExists(Folder, formerHistory);
        useStorage(&prepared_);
        for (const auto& one : cases) {
            bool wasReached = true;
            for (int call = 1; wasReached; ++call)
                for (int repeat = 0; repeat < one.repeats; ++repeat) {
                    SCOPED_TRACE(std::string(work.name) + ", " + one.name + " at call " + std::to_string(call) + " try "
                                 + std::to_string(repeat));
                    const std::unique_ptr<FailingDisk> disk = prepared_.copy();
                    useStorage(disk.get());
                    if (repeat % 2 != 0) { // a folder that has only been read so far
                        disk->remove(Folder + u"/TABLES.JNL"_s);
                        disk->flushFolder(Folder);
                    }
                    disk->troubleAt(call, one.trouble);
                    const bool heardDone = isDone(work);
                    wasReached = disk->wasReached();
                    const unsigned seed = unsigned(call * 100 + repeat);
                    end(*disk, one.end, seed);
                    if (one.next != Trouble::None) {
                        disk->troubleAt(1 + int(seed * 37 % 53), one.next);
                        (void)isDone(nothing);
                        end(*disk, one.nextEnd, seed);
                    }
                    const Rows found = look();
                    EXPECT_TRUE(found == done || (found == old && !heardDone))
                        << (heardDone ? "heard that all was well" : "a mixture");
                    EXPECT_EQ(look(), found);
                    EXPECT_TRUE(!heardDone || tableExists(Folder, formerHistory) == keepsFormer);
                    if (HasFailure())
                        return;
                }
        }
    }
}

// Its new rows must be on the disk before the journal is, also when the table has been written to before.
TEST_F(FailingDiskTest, ALaterBatchOfAnOpenTableIsWholeAfterAPowerCutToo)
{
    bool wasReached = true;
    for (int call = 1; wasReached; ++call)
        for (unsigned seed = 0; seed < 6; ++seed) {
            SCOPED_TRACE("at call " + std::to_string(call) + " try " + std::to_string(seed));
            const std::unique_ptr<FailingDisk> disk = prepared_.copy();
            useStorage(disk.get());
            bool isDone = false;
            {
                Table table(Folder, layoutOfTwo);
                const auto fill = [&](Batch& batch, const QString& text) {
                    Row row = table.row(1);
                    row.set(ROBS_, text);
                    batch.store(table, row);
                    batch.append(table, row);
                };
                Batch first(Folder), second(Folder);
                fill(first, u"FIRST"_s);
                ASSERT_TRUE(first.commit());
                fill(second, u"LATER"_s);
                disk->troubleAt(call, Trouble::Stop);
                isDone = bool(second.commit());
                wasReached = disk->wasReached();
            }
            disk->restartAfterPowerCut(seed);
            const std::vector<QByteArray> rows = look().at(layoutOfTwo.file);
            const qsizetype later =
                std::ranges::count_if(rows, [](const QByteArray& row) { return row.contains("LATER"); });
            ASSERT_TRUE(later == 2 || (later == 0 && !isDone)) << later;
            ASSERT_EQ(rows.size(), later == 2 ? 42U : 41U);
        }
}

TEST_F(FailingDiskTest, AChangeThatWasGivenUpNeverTakesOneOfAnotherStationWithIt)
{
    const auto isChanged = [](RecordNumber from, const QString& text) {
        try {
            Table table(Folder, layoutOfTwo);
            Batch batch(Folder);
            for (RecordNumber record = from; record < from + 3; ++record) {
                Row row = table.row(record);
                row.set(ROBS_, text);
                batch.store(table, row);
            }
            return table && batch.commit();
        } catch (const ReadFailure&) {
            return false;
        }
    };
    bool wasReachedHere = true;
    for (int here = 1; wasReachedHere; ++here) {
        bool wasReachedThere = true;
        for (int there = 1; wasReachedThere; ++there) {
            SCOPED_TRACE("failed here at call " + std::to_string(here) + ", there at " + std::to_string(there));
            const std::unique_ptr<FailingDisk> disk = prepared_.copy();
            useStorage(disk.get());
            const Table stillOpen(Folder, layoutOfTwo);
            disk->troubleAt(here, Trouble::FromHere);
            (void)isChanged(1, u"HERE"_s);
            wasReachedHere = disk->wasReached();

            OtherStation other(*disk);
            useStorage(&other);
            disk->troubleAt(there, Trouble::FromHere);
            const bool isDone = isChanged(11, u"THERE"_s);
            wasReachedThere = disk->wasReached();
            disk->troubleAt(0, Trouble::None);

            useStorage(disk.get());
            const Rows rows = look();
            int changed = 0;
            for (const QByteArray& row : rows.at(layoutOfTwo.file))
                changed += row.contains("THERE");
            ASSERT_TRUE(changed == 3 || (changed == 0 && !isDone)) << changed;
        }
    }
}

// Who reads takes no lock: an even number promises him whole rows and true indexes, also while others put right what a
// killed station left.
TEST_F(FailingDiskTest, WhileOthersWriteOrRepairAReaderFindsWholeStatesOnly)
{
    const Rows old = look();
    for (const Work& work : works) {
        const std::unique_ptr<FailingDisk> sound = prepared_.copy();
        useStorage(sound.get());
        ASSERT_TRUE(isDone(work)) << work.name;
        const Rows done = look();
        bool wasReached = true;
        for (int call = 1; wasReached; ++call) {
            SCOPED_TRACE(std::string(work.name) + ", killed at call " + std::to_string(call));
            const std::unique_ptr<FailingDisk> disk = prepared_.copy();
            useStorage(disk.get());
            disk->beforeWriting = [&] {
                const auto open = [&](const char* name) {
                    return disk->open(Folder + u'/' + QString::fromLatin1(name), Storage::Mode::Read, nullptr);
                };
                for (const TableLayout& table : {layoutOfTwo, history}) {
                    const auto file = open(table.file);
                    TableHeader header;
                    if (!file || !readHeader(*file, header) || !header.state.isSettled())
                        continue;
                    std::vector<QByteArray> rows(header.state.count, QByteArray(header.structure->rowLength(), '\0'));
                    for (RecordNumber record = 1; record <= header.state.count; ++record) {
                        QByteArray& row = rows[record - 1];
                        (void)file->read(header.offset(record), {row.data(), size_t(row.size())});
                    }
                    EXPECT_TRUE(rows == old.at(table.file) || rows == done.at(table.file)) << table.file;
                    for (const IndexSpec& index : table.indexes) {
                        const auto indexFile = open(index.file);
                        NtxFile ntx(*indexFile);
                        std::vector<RecordNumber> records;
                        if (ntx.stamp().changeNumber == header.state.changeNumber && ntx.open()) {
                            EXPECT_TRUE(ntx.records("", records)) << index.file;
                            EXPECT_EQ(records, recordsByKey(rows, index, *header.structure)) << index.file;
                        }
                    }
                }
            };
            disk->troubleAt(call, Trouble::Stop);
            (void)isDone(work);
            wasReached = disk->wasReached();
            disk->restart();
            (void)isDone({"nothing", [](Table&, Table&) { return Result(); }});
            if (HasFailure())
                return;
        }
    }
}

// Others know pages of an index as long as the table's number stands.
TEST_F(FailingDiskTest, AnIndexThatOneStationCannotReadIsNotBuiltBehindTheBacksOfTheOthers)
{
    {
        Table table(Folder, layoutOfTwo);
        for (int i = 0; i < 100;
             ++i) { // one by one, so that the pages lie otherwise than in an index that is built anew
            Row row = item(table, i * 37 % 100, i);
            ASSERT_TRUE(table.append(row));
        }
        ASSERT_TRUE(table.close());
    }
    bool wasReached = true;
    for (int call = 1; wasReached; ++call) {
        const std::unique_ptr<FailingDisk> disk = prepared_.copy();
        useStorage(disk.get());
        const Table here(Folder, layoutOfTwo);
        const auto pages = [&](const IndexSpec& index) {
            const auto file = disk->open(Folder + u'/' + QString::fromLatin1(index.file), Storage::Mode::Read, nullptr);
            QByteArray bytes(file->size() - 1024, '\0'); // without the header
            (void)file->read(1024, {bytes.data(), size_t(bytes.size())});
            return bytes;
        };
        const quint64 number = here.changeNumber();
        const QByteArray before = pages(twoIndexes[0]) + pages(twoIndexes[1]);

        OtherStation other(*disk);
        useStorage(&other);
        disk->troubleAt(call, Trouble::OneCall);
        const Table there(Folder, layoutOfTwo);
        wasReached = disk->wasReached();
        disk->troubleAt(0, Trouble::None);
        useStorage(&prepared_);
        const bool isKnown = here.changeNumber() != number || pages(twoIndexes[0]) + pages(twoIndexes[1]) == before;
        ASSERT_TRUE(isKnown) << "failed there at call " << call;
    }
}

// The lists of one station live on while another one is killed at its work.
TEST_F(FailingDiskTest, AnOpenTableFindsWholeStatesWhenAnotherStationIsKilled)
{
    const Rows old = look();
    for (const Work& work : works) {
        if (work.access != Access::Shared)
            continue;
        const std::unique_ptr<FailingDisk> sound = prepared_.copy();
        useStorage(sound.get());
        ASSERT_TRUE(isDone(work)) << work.name;
        const Rows done = look();
        bool wasReached = true;
        for (int call = 1; wasReached; ++call) {
            SCOPED_TRACE(std::string(work.name) + ", killed at call " + std::to_string(call));
            const std::unique_ptr<FailingDisk> disk = prepared_.copy();
            useStorage(disk.get());
            Table here(Folder, layoutOfTwo);
            std::vector<Order> orders = {here.orderBy(indexes[0].key), here.orderBy("DTOS(DAT1_)", true),
                                         here.orderBy("OPIS_+ROBS_")};
            for (const Order& order : orders)
                EXPECT_EQ(order.records().size(), 40u);

            OtherStation other(*disk);
            useStorage(&other);
            disk->troubleAt(call, Trouble::Stop);
            (void)isDone(work);
            wasReached = disk->wasReached();
            disk->troubleAt(0, Trouble::None);

            useStorage(disk.get());
            const char* const keys[] = {indexes[0].key, "DTOS(DAT1_)", "OPIS_+ROBS_"};
            std::vector<std::vector<RecordNumber>> found;
            for (const Order& order : orders)
                found.push_back(order.records());
            std::vector<QByteArray> rows;
            here.forEach([&](const Row& row) {
                rows.push_back(row.bytes());
                return true;
            });
            EXPECT_TRUE(rows == old.at(layoutOfTwo.file) || rows == done.at(layoutOfTwo.file));
            for (size_t i = 0; i < 3; ++i)
                EXPECT_EQ(found[i], recordsByKey(rows, {"", keys[i], i == 1}, *here.structure())) << keys[i];
            Row row = here.row(5);
            row.set(OPIS_, u"x");
            EXPECT_TRUE(here.store(row));
            EXPECT_EQ(orders[2].last(), 5u);
            if (HasFailure())
                return;
        }
    }
}

// "Busy, try again later" would be no help there.
TEST_F(FailingDiskTest, AShareThatKnowsNoLocksIsReportedAsSuch)
{
    struct NoLocks : StorageLocks {
        bool tryLock(qint64, Kind) override { return false; }
        QString error() const override { return u"no locks available"_s; }
        void unlock(qint64) override {}
        bool isHeldByOther(qint64) const override { return true; }
    };
    struct Share : OtherStation {
        using OtherStation::OtherStation;
        std::unique_ptr<StorageLocks> openLocks(const QString&, QString*) override
        {
            return std::make_unique<NoLocks>();
        }
    } share(prepared_);
    useStorage(&share);
    const Table table(Folder, layoutOfTwo);
    EXPECT_EQ(table.result(), Outcome::Failed);
    EXPECT_TRUE(table.result().detail().contains(u"no locks available"_s));
}
