#include "shared/accounts/steps/recalculation_boxes.h"

#include "shared/accounts/reading/items_for_tests.h"
#include "testing/scripted_boxes.h"

using namespace accounts;
using namespace database;

TEST(RecalculationBoxes, HistoryIsCountedAlsoWhenTheLiveAccountsAreHeld)
{
    const AccountFolder folder;
    tables::Table machines = folder.open(APSI);
    tables::Row machine = machines.blank();
    machine.set(ROBS_, u"00012");
    ASSERT_TRUE(machines.append(machine));
    folder.add("00012", firstDay, 100, 0, "", APTI);
    const tables::Table heldElsewhere = folder.open();

    ScriptedBoxes boxes;
    boxes.expect("od prve do zadnje stavke", 2);
    PRERACUNAJ_SVE_RACUNE(folder.path());
    boxes.expect("od prve do zadnje stavke");
    boxes.expectCode(7, false);
    PRERACUNAJ_SVE_RACUNE(folder.path());
    EXPECT_EQ(folder.open(APTI).row(1).whole(ZARA1_), 0);

    boxes.expect("od prve do zadnje stavke");
    boxes.expectCode(7, true);
    boxes.expect("Radni računi aparata");
    boxes.expect("Not completed");
    PRERACUNAJ_SVE_RACUNE(folder.path());
    EXPECT_TRUE(boxes.last().text.contains("Nije preračunato: Radni računi aparata"));
    EXPECT_EQ(folder.open(APTI).row(1).whole(ZARA1_), 100);
}
