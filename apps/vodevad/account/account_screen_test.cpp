#include "apps/vodevad/account/account_screen.h"

#include "platform/tables/maintenance.h"
#include "shared/database/fields.h"
#include "testing/picture.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;
using namespace Qt::StringLiterals;
using account::APT_RACUN;
using account::MachineAccount;
using tables::Row;
using tables::Table;

namespace {

// A firm with one machine, whose ratio is 1 : 10, and the reading that it started with.
struct Firm : ProgramFolder {
    Firm()
    {
        session.data.folder = path();
        session.user.number = 7;
        for (const tables::TableLayout* layout : {&APS, &APSI, &APC, &APCI, &APT, &APTI})
            EXPECT_TRUE(tables::createTable(path(), *layout));
        Table machines(path(), APS);
        Row row = machines.blank();
        for (const auto& [field, text] : {std::pair{ROBS_, u"00123"}, {ROBN_, u"KING OF SPADES"}, {ROBK_, u"Slot"},
                                          {TIP1_, u"Slant top 19"}, {SERBR1_, u"C-2012-000418"}, {TIP2_, u"PC-104 rev.B"},
                                          {SERBR2_, u"PC-88123345"}, {TIP3_, u"Multi 12"}, {SERBR3_, u"V 4.17"},
                                          {GRUP_, u"03"}, {JMBR_, u"1234567890123456"}, {FIRMA_, u"Čačak Igre d.o.o."},
                                          {OBJEKAT_, u"Kafe Žabac"}})
            row.set(field, QStringView(text));
        EXPECT_TRUE(machines.append(row));
        machine = MachineAccount::of(row);
        machine.odnos = 10;
        reading({2014, 3, 1}, u"INIT", 1000, 600, 100, 60);
    }

    Row reading(QDate date, QStringView kind, qint64 in, qint64 out, qint64 mechanicalIn, qint64 mechanicalOut)
    {
        Table items(path(), APT);
        Row row = items.blank();
        row.set(ROBS_, u"00123");
        row.set(DAT1_, date);
        row.set(OPIS_, kind);
        row.set(SAT1_, u"09:05");
        EXPECT_TRUE(row.setWhole(ULAZ1_, in) && row.setWhole(IZLA1_, out) && row.setWhole(ULAZ2_, mechanicalIn)
                    && row.setWhole(IZLA2_, mechanicalOut));
        EXPECT_TRUE(items.append(row));
        return row;
    }

    std::vector<Row> stored() const
    {
        std::vector<Row> rows;
        Table(path(), APT).forEach([&](const Row& row) { rows.push_back(row); return true; });
        return rows;
    }

    session::Session session;
    MachineAccount machine;
};

} // namespace

TEST(AccountScreen, look)
{
    Firm firm;
    for (int day = 2; day < 30; ++day)
        firm.reading({2014, 3, day}, day % 9 == 0 ? u"CMC " : u"Play", 1000 + day * 500, 600 + day * 300, 100 + day * 50, 60 + day * 30);
    ScriptedBoxes boxes;
    boxes.expect(u"IDENTICAL"_s);
    WindowSteps steps{{.window = u"CHANGE ALLOWED"_s, .picture = u"account"_s, .keys = u"{Alt+C}"_s},
                      {.picture = u"account-calculated"_s, .keys = u"{Ctrl+End}"_s},
                      {.picture = u"account-right"_s, .keys = u"{Esc}"_s}};
    EXPECT_TRUE(APT_RACUN(firm.session, firm.machine));
}
