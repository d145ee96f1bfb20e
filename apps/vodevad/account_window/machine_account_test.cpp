#include "apps/vodevad/account_window/machine_account.h"

#include "platform/tables/maintenance.h"
#include "platform/tables/table.h"
#include "shared/database/fields.h"
#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

using namespace database;

TEST(MachineAccount, ratioOfTheCounterCard)
{
    const TemporaryFolder folder;
    const QDate left(2013, 12, 31);
    const auto add = [&](const TableLayout& layout, QStringView machine, QDate history, qint64 ratio) {
        tables::Table cards(folder.path(), layout);
        tables::Row card = cards.blank();
        card.set(ROBS_, machine);
        card.set(DAT3_, history);
        EXPECT_TRUE(card.setWhole(ODNOS_, ratio));
        EXPECT_TRUE(cards.append(card));
    };
    for (const TableLayout* layout : {&APC, &APCI})
        ASSERT_TRUE(tables::createTable(folder.path(), *layout));
    add(APC, u"00002", {}, 20);
    add(APC, u"00001", {}, 10);
    add(APC, u"00001", {}, 11); // a second card never counts
    add(APCI, u"00001", left.addYears(-1), 5);
    add(APCI, u"00001", left, 6);

    tables::Row machine = tables::Table::inMemory(APS).blank();
    machine.set(ROBS_, u"00001");
    machine.set(DATOTP_, left);
    const tables::Table live(folder.path(), APC), history(folder.path(), APCI);
    EXPECT_EQ(account_window::counterRatio(live, machine), 10);
    EXPECT_EQ(account_window::counterRatio(history, machine, Records::History), 6);
    machine.set(ROBS_, u"00003");
    EXPECT_EQ(account_window::counterRatio(live, machine), 1);
}
