// A firm with one machine, for the tests of this folder.
#pragma once

#include "platform/tables/maintenance.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/session/session.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;
using namespace Qt::StringLiterals;
using tables::Row;
using tables::Table;

struct Firm : ProgramFolder {
    Firm()
    {
        session.data.folder = path();
        for (const TableLayout* layout : {&APS, &APSI, &APC, &APCI, &APR, &APRI, &APT, &APTI})
            EXPECT_TRUE(tables::createTable(path(), *layout));
        Table machines(path(), APS);
        machine = machines.blank();
        for (const auto& [field, text] : {std::pair{ROBS_, u"00123"}, {ROBN_, u"KING OF SPADES"}, {ROBK_, u"Slot"},
                                          {MESTO_, u"Čačak"}, {ADRESA_, u"Kneza Miloša 14"}, {TIP1_, u"Slant top 19"}, {SERBR1_, u"C-2012-000418"}, {TIP2_, u"PC-104 rev.B"},
                                          {SERBR2_, u"PC-88123345"}, {TIP3_, u"Multi 12"}, {SERBR3_, u"V 4.17"},
                                          {GRUP_, u"03"}, {JMBR_, u"1234567890123456"}, {FIRMA_, u"Čačak Igre d.o.o."},
                                          {OBJEKAT_, u"Kafe Žabac"}})
            machine.set(field, QStringView(text));
        EXPECT_TRUE(machines.append(machine));
    }

    session::Session session;
    Row machine;
};
