#include "shared/accounts/packages/machine_companies.h"

#include "platform/text/literals.h"
#include "shared/accounts/reading/items_for_tests.h"
#include "shared/database/database.h"

using namespace accounts;
using namespace database;

// The number 99 is gone, and machine 1 has moved from 33 to 22: where the others of 99 stand now, there it went on.
TEST(MachineCompanies, ACompanyWithAnotherNumberIsWhereMostOfItsMachinesStand)
{
    for (const QString& others : {u"33"_s, u"22"_s}) {
        const AccountFolder folder;
        ASSERT_TRUE(tables::createTable(folder.path(), APFIR));
        tables::Table machines = folder.open(APS);
        for (const auto& [code, company] :
             {std::pair(u"00001"_s, u"22"_s), {u"00002"_s, others}, {u"00003"_s, others}}) {
            tables::Row machine = machines.blank();
            machine.set(ROBS_, code);
            machine.set(JMBR_, company);
            ASSERT_TRUE(machines.append(machine));
        }
        MachineCompanies companies(folder.path());
        for (const QString& machine : {u"00001"_s, u"00002"_s, u"00003"_s})
            companies.readFor(u"99"_s, machine);
        EXPECT_EQ(companies.numberNow(u"99"_s, u"00001"_s, u"33"_s, false), others);
    }
}
