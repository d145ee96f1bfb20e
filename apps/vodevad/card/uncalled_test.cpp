#include "apps/vodevad/card/uncalled.h"

#include "apps/vodevad/card/machine_for_tests.h"

TEST(EntryGuard, AFieldIsClosedWhileItHoldsAValue)
{
    const OneMachine firm;
    const ScriptedBoxes boxes;
    Row card = firm.addFor(machineCode, APC, {{PLOMBAF_, u"5.3.2012"}, {ULAZ1_, u"0"}});
    EXPECT_TRUE(card::ZABRANAUPISA(card, PLOMBAF_));
    EXPECT_FALSE(card::ZABRANAUPISA(card, ULAZ1_));
    EXPECT_FALSE(card::ZABRANAUPISA(card, CMDATE_));
    card::DOZVOLAUPISA(card, PLOMBAF_);
    EXPECT_FALSE(card::ZABRANAUPISA(card, PLOMBAF_));
}
