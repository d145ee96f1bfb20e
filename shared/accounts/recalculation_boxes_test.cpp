#include "shared/accounts/recalculation_boxes.h"

#include "shared/accounts/items_for_tests.h"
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

TEST(RecalculationBoxes, NamesTheMachinesWhoseNextReadingCountsFromZero)
{
    const AccountFolder folder;
    for (const char* machine : {"00012", "00013", "00014"}) {
        tables::Table machines = folder.open(APS);
        tables::Row row = machines.blank();
        row.set(ROBS_, QString::fromLatin1(machine));
        ASSERT_TRUE(machines.append(row));
        for (const auto& [day, in] : {std::pair(0, 100), {5, 0}, {9, 300}})
            folder.add(machine, firstDay.addDays(day), in);
    }
    tables::Table items = folder.open();
    for (const tables::RecordNumber begun : {2, 8}) {
        tables::Row row = items.row(begun);
        row.set(OPIS_, u"Play");
        ASSERT_TRUE(items.store(row));
    }
    ASSERT_TRUE(items.close());

    ScriptedBoxes boxes;
    boxes.expect("od prve do zadnje stavke");
    boxes.expectCode(7, true);
    boxes.expect("counts from zero:\n00012, 00014");
    PRERACUNAJ_SVE_RACUNE(folder.path());
}
