#include "platform/tables/maintenance.h"

#include "platform/tables/batch.h"
#include "platform/tables/change_rows.h"
#include "platform/text/literals.h"
#include "testing/table_items.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

using namespace tables;
using namespace items;

namespace {

using Records = std::vector<RecordNumber>;
constexpr const char* ByMachine = "ROBS_+DTOS(DAT1_)";

class MaintenanceTest : public testing::Test {
protected:
    // Machines 5, 4, 3, 2, 1 in records 1 to 5; the third is marked as deleted.
    void SetUp() override
    {
        ASSERT_TRUE(createTable(folder.path(), layout));
        Table table(folder.path(), layout);
        Batch batch(folder.path());
        for (int machine = 5; machine > 0; --machine) {
            Row row = item(table, machine, machine);
            row.setMarkedDeleted(machine == 3);
            batch.append(table, row);
        }
        ASSERT_TRUE(batch.commit());
    }

    QStringList machines(const TableLayout& of = layout)
    {
        QStringList found;
        const Table table(folder.path(), of);
        table.forEach(table.orderBy(ByMachine), [&](const Row& row) {
            found += row.text(ROBS_) + (row.markedDeleted() ? u"*"_s : u""_s);
            return true;
        });
        return found;
    }

    TemporaryFolder folder;
};

} // namespace

TEST_F(MaintenanceTest, PacksAndRewritesWithTrueIndexes)
{
    EXPECT_EQ(createTable(folder.path(), layout), Outcome::Held) << "rows are never replaced by nothing";
    {
        Table table(folder.path(), layout, Access::Exclusive);
        EXPECT_TRUE(pack(table, [](const Row& row) { return row.text(ROBS_) == u"00005"; }));
        EXPECT_EQ(table.count(), 3u);
        EXPECT_EQ(table.orderBy(ByMachine).records(), (Records{3, 2, 1}));
        EXPECT_TRUE(rewrite(table, [](Row& row) {
            row.set(ROBS_, QString::number(10 - row.text(ROBS_).toInt()));
            return row.text(ROBS_) != u"9";
        }));
        EXPECT_EQ(table.orderBy(ByMachine).records(), (Records{1, 2}));
        EXPECT_TRUE(rebuildIndexes(table));
        EXPECT_TRUE(table.close());
    }
    EXPECT_EQ(machines(), (QStringList{u"6"_s, u"8"_s}));
    Table table(folder.path(), layout, Access::Exclusive);
    EXPECT_TRUE(rewrite(table, [](Row&) { return false; }));
    EXPECT_EQ(table.orderBy(ByMachine).count(), 0);
    EXPECT_FALSE(folder.has(u"APT.DBF.NEW"_s));
}

TEST_F(MaintenanceTest, TheLeftoverOfAKilledRewriteGoesWhenNobodyHoldsTheTable)
{
    {
        const Table rewriting(folder.path(), layout, Access::Exclusive);
        folder.write(u"APT.DBF.NEW"_s, "half");
        EXPECT_FALSE(Table(folder.path(), layout));
        EXPECT_TRUE(folder.has(u"APT.DBF.NEW"_s));
    }
    EXPECT_TRUE(Table(folder.path(), layout));
    EXPECT_FALSE(folder.has(u"APT.DBF.NEW"_s));
}

TEST_F(MaintenanceTest, CarriesRowsIntoAnotherStructure)
{
    constexpr Field name{"NAME_"};
    constexpr FieldSpec newFields[] = {{name, Text, 4}, {DAT1_, Text, 10}, {ROBS_, Text, 6}, {ULAZ1_, Number, 9}};
    constexpr IndexSpec newIndexes[] = {{"APT.NTX", "ROBS_"}};
    const TableLayout next{"APT.DBF", newFields, newIndexes};
    {
        const Table busy(folder.path(), layout);
        EXPECT_EQ(changeStructure(folder.path(), next), Outcome::Held);
    }
    constexpr FieldSpec narrow[] = {{ROBS_, Text, 5}, {ULAZ1_, Number, 3}};
    EXPECT_EQ(changeStructure(folder.path(), {"APT.DBF", narrow}), Outcome::DoesNotFit);
    EXPECT_EQ(Table(folder.path(), layout).row(1).whole(ULAZ1_), 5005) << "no number is lost in silence";
    ASSERT_TRUE(changeStructure(folder.path(), next));
    EXPECT_EQ(Table(folder / u"APT.OLD"_s, Access::Reading).row(5).text(ROBS_), u"00001"_s);
    const Table table(folder.path(), next);
    ASSERT_EQ(table.count(), 5u);
    EXPECT_TRUE(table.row(3).markedDeleted());
    const Row row = table.row(table.orderBy("ROBS_").first());
    EXPECT_EQ(row.text(ROBS_) + row.text(DAT1_) + row.text(name), u"0000102.01.2024"_s);
    EXPECT_EQ(row.whole(ULAZ1_), 1001);
}

TEST_F(MaintenanceTest, AppendsAndTotals)
{
    constexpr TableLayout copy{"COPY.DBF", fields, {}};
    Table table(folder.path(), layout);
    ASSERT_TRUE(createTable(folder.path(), copy));
    Table copied(folder.path(), copy);
    EXPECT_TRUE(appendRows(copied, table, [](const Row& row) { return row.text(ROBS_) != u"00002"; }));
    EXPECT_EQ(copied.count(), 4u);
    EXPECT_EQ(copied.row(4).text(ROBS_), u"00001"_s);
    EXPECT_TRUE(copied.row(3).markedDeleted());

    EXPECT_TRUE(appendRows(table, copied));
    EXPECT_EQ(table.count(), 9u);
    EXPECT_EQ(machines().size(), 9);
    EXPECT_EQ(table.orderBy(ByMachine).records(), (Records{5, 9, 4, 3, 8, 2, 7, 1, 6}));

    Table totals = Table::inMemory(layout);
    EXPECT_TRUE(totalByKey(table, table.orderBy(ByMachine), "ROBS_", std::array{ULAZ1_}, totals));
    EXPECT_EQ(totals.count(), 5u);
    EXPECT_EQ(totals.row(1).whole(ULAZ1_), 2002);
    EXPECT_EQ(totals.row(2).whole(ULAZ1_), 2002);
}

TEST_F(MaintenanceTest, ABatchIsAllOrNothing)
{
    Table table(folder.path(), layout), neighbour(folder.path(), layout);
    constexpr TableLayout other{"OTHER.DBF", fields, {}};
    ASSERT_TRUE(createTable(folder.path(), other));
    Table history(folder.path(), other);

    const auto moveToHistory = [&] {
        Batch batch(folder.path());
        for (RecordNumber record = 1; record <= 2; ++record) {
            Row row = table.row(record);
            batch.append(history, row);
            row.set(ROBS_, u"*****"_s);
            batch.store(table, row);
        }
        return batch.commit();
    };
    RowLock lock = neighbour.lock(2);
    EXPECT_EQ(moveToHistory(), Outcome::Held);
    EXPECT_EQ(history.count(), 0u);
    EXPECT_EQ(table.row(1).text(ROBS_), u"00005"_s);
    lock.release();
    EXPECT_TRUE(moveToHistory());
    EXPECT_EQ(history.count(), 2u);
    EXPECT_EQ(history.row(2).text(ROBS_), u"00004"_s);
    EXPECT_EQ(neighbour.orderBy(ByMachine).range({u"*****"_s}).records(), (Records{2, 1}));

    // One file, opened twice.
    Batch both(folder.path());
    Row row = neighbour.row(3);
    row.set(ROBS_, u"00009"_s);
    both.append(table, row);
    both.append(neighbour, row);
    both.store(neighbour, row);
    row.set(OPIS_, u"x"_s);
    both.store(table, row);
    ASSERT_TRUE(both.commit());
    EXPECT_EQ(table.count(), 7u);
    EXPECT_EQ(neighbour.orderBy(ByMachine).range({u"00009"_s}).records(), (Records{3, 6, 7}));
    EXPECT_EQ(table.row(3).text(OPIS_), u"x"_s);
}

TEST_F(MaintenanceTest, ChangesRowsThatAnotherStationAppendsMeanwhileToo)
{
    constexpr TableLayout other{"OTHER.DBF", fields, {}};
    ASSERT_TRUE(createTable(folder.path(), other));
    Table neighbour(folder.path(), layout), history(folder.path(), other);
    Row row = item(history, 7, 7);
    ASSERT_TRUE(history.append(row));
    const auto rename = [](Row& row) {
        if (row.text(ROBS_) == u"00004")
            row.set(ROBS_, u"00040"_s);
    };
    EXPECT_TRUE(changeRows(folder.path(), {{layout, rename}, {other, [&](Row&) { // the first table has been read by now
                                                                  Row late = item(neighbour, 4, 9);
                                                                  EXPECT_TRUE(neighbour.append(late));
                                                              }}}));
    EXPECT_EQ(machines(), (QStringList{u"00001"_s, u"00002"_s, u"00003*"_s, u"00005"_s, u"00040"_s, u"00040"_s}));
}
