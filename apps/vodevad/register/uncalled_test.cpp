#include "apps/vodevad/register/uncalled.h"

#include "testing/firm.h"

using namespace database;

TEST(Uncalled, CancellingAHistoryLeavesThatOfOtherMachines)
{
    const Firm firm;
    const QDate moved(2024, 3, 1);
    for (const QStringView code : {u"00001", u"00002"}) {
        firm.addReading(code, moved, {{DAT3_, moved}});
        firm.addFor(code, APTI);
        firm.addFor(code, APSI);
    }
    register_list::PONISTAVANJE_HISTORY(firm.session, u"00001"_s);
    EXPECT_EQ(firm.column(APT, DAT3_), QStringList({"", "20240301"}));
    EXPECT_EQ(firm.column(APTI, ROBS_) + firm.column(APSI, ROBS_), QStringList(2, "00002"));
}
