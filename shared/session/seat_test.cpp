#include "shared/session/seat.h"

#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>

#include <gtest/gtest.h>

TEST(Seat, OnlySomebodyElseInTheProgramFolderIsReported)
{
    const ProgramFolder program;
    ASSERT_TRUE(QDir().mkpath(program / u"DBF"_s));
    ScriptedBoxes boxes;
    auto office = session::takeSeat();
    auto packages = session::takeSeat(); // the same user's other program
    office.reset();

    tables::Table seats(program / u"DBF/SEAT.DBF"_s, tables::Access::Shared);
    tables::Row row = seats.row(1);
    row.set({"USER_"}, u"bora"_s);
    ASSERT_TRUE(seats.store(row));
    tables::RowLock lock = seats.lock(1);
    ASSERT_TRUE(lock);
    boxes.expect(u"bora"_s);
    office = session::takeSeat();

    lock.release(); // he has left, or his program was killed
    office.reset();
    office = session::takeSeat();
    EXPECT_EQ(seats.count(), 3U);
}
