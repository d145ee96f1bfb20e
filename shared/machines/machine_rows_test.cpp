#include "shared/machines/machine_rows.h"

#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/machines/card_items.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

using namespace machines;
using namespace database;
using tables::RecordNumber;
using tables::Row;
using tables::Table;

namespace {

struct Cards : TemporaryFolder {
    Cards()
    {
        for (const TableLayout* layout : {&APS, &APSI, &APC, &APCI, &APR, &APRI})
            EXPECT_TRUE(tables::createTable(path(), *layout));
    }

    Row add(const TableLayout& layout, const QString& code, Field dateField = DAT3_, QDate date = {}) const
    {
        Table table(path(), layout);
        Row row = table.blank();
        row.set(ROBS_, code);
        row.set(dateField, date);
        EXPECT_TRUE(table.append(row));
        return row;
    }

    qint64 count(const TableLayout& layout) const { return Table(path(), layout).count(); }
};

const QDate left(2013, 5, 31), leftAgain(2014, 2, 1);

} // namespace

TEST(MachineRows, CardOfALiveMachineIsTheFirstWithItsCode)
{
    const Cards folder;
    const Row machine = folder.add(APS, u"00007"_s);
    folder.add(APC, u"7"_s);
    const RecordNumber first = folder.add(APC, u"00007"_s, DAT3_, left).record();
    folder.add(APC, u"00007"_s);
    EXPECT_EQ(holdCard(folder.path(), APC, machine, Records::Live).record, first);
    EXPECT_EQ(folder.count(APC), 3);
}

TEST(MachineRows, EachHistoryDateHasItsCard)
{
    const Cards folder;
    const Row machine = folder.add(APSI, u"00007"_s, DATOTP_, leftAgain);
    folder.add(APRI, u"00007"_s, DAT3_, left);
    const HeldRow none = holdCard(folder.path(), APRI, machine, Records::History);
    EXPECT_EQ(none.record, 0u);
    EXPECT_EQ(folder.count(APRI), 1) << "who only looks makes no card";

    Table cards(folder.path(), APRI);
    Row made = newCard(cards, machine);
    ASSERT_TRUE(cards.append(made));
    EXPECT_EQ(made.date(DAT3_), leftAgain);
    EXPECT_EQ(holdCard(folder.path(), APRI, machine, Records::History).record, made.record());
}

TEST(MachineRows, HeldRowIsRefusedToOthers)
{
    const Cards folder;
    const Row machine = folder.add(APS, u"00007"_s);
    folder.add(APC, u"00007"_s);
    {
        const HeldRow card = holdCard(folder.path(), APC, machine, Records::Live);
        const HeldRow row = holdMachine(folder.path(), machine, Records::Live);
        EXPECT_TRUE(card && row);
        const HeldRow second = holdCard(folder.path(), APC, machine, Records::Live);
        EXPECT_TRUE(second.table && !second);
        EXPECT_FALSE(holdMachine(folder.path(), machine, Records::Live));
    }
    EXPECT_TRUE(holdCard(folder.path(), APC, machine, Records::Live));
    EXPECT_TRUE(holdMachine(folder.path(), machine, Records::Live));
    const Table alone(folder.path(), APC, tables::Access::Exclusive);
    EXPECT_FALSE(holdCard(folder.path(), APC, machine, Records::Live).table);
}

// After a pack, or in a table made from the register, the row number says nothing.
TEST(MachineRows, MachineIsFoundByItsCodeWhenItsRowMoved)
{
    const Cards folder;
    folder.add(APS, u"00001"_s);
    const Row second = folder.add(APS, u"00002"_s);
    const Row elsewhere = folder.add(APC, u"00002"_s);
    const Table machines(folder.path(), APS);
    EXPECT_EQ(machineRow(machines, second, Records::Live), second.record());
    EXPECT_EQ(machineRow(machines, elsewhere, Records::Live), second.record());
    EXPECT_EQ(machineRow(machines, folder.add(APC, u"00003"_s), Records::Live), 0u);
}

TEST(CardItems, EveryItemIsAFieldOfItsTable)
{
    const TableLayout* layouts[] = {&APS, &APC, &APR};
    for (const CardItem& item : cardItems())
        EXPECT_TRUE(tables::Structure::of(*layouts[int(item.source)])->find(item.field)) << item.field.name;
}
