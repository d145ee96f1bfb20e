// A firm with one machine, for the tests of this folder.
#pragma once

#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/session/session.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <gtest/gtest.h>

using namespace database;
using tables::Row;
using tables::Table;

struct Firm : ProgramFolder {
    Firm()
    {
        session.data.folder = path();
        for (const TableLayout* layout : {&APS, &APSI, &APC, &APCI, &APR, &APRI, &APT, &APFIR, &APOBJ})
            EXPECT_TRUE(tables::createTable(path(), *layout));
        machine = add(APS, {{ROBN_, u"KING OF SPADES"},
                            {ROBK_, u"Slot"},
                            {GRUP_, u"03"},
                            {MESTO_, u"Čačak"},
                            {ADRESA_, u"Kneza Miloša 14"},
                            {OBJEKAT_, u"Kafe Žabac"},
                            {OBJCODE_, u"626"},
                            {FIRMA_, u"Čačak Igre d.o.o."},
                            {JMBR_, u"1234567890123456"},
                            {SERBR1_, u"C-2012-000418"},
                            {TIP2_, u"PC-104 rev.B"}});
    }

    // A row of the machine 00123, or of the companies. Numbers and dates as they are typed.
    Row add(const TableLayout& layout, std::initializer_list<std::pair<Field, QStringView>> values) const
    {
        Table table(path(), layout);
        Row row = table.blank();
        row.set(ROBS_, u"00123");
        for (const auto& [field, value] : values)
            row.set(field, value);
        EXPECT_TRUE(table.append(row));
        return row;
    }

    Row stored(const TableLayout& layout = APS, tables::RecordNumber record = 1) const
    {
        return Table(path(), layout).row(record);
    }

    void speakSerbian() const { write(u"SOLVAR.INI"_s, "[LANGUAGE]\r\nLOCAL=1\r\n"); }

    session::Session session;
    Row machine;
};
