// A firm with one machine, for the tests of this folder.
#pragma once

#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

using namespace database;
using tables::Row;
using tables::Table;

inline constexpr QStringView machineCode = u"00123";

struct OneMachine : Firm {
    OneMachine()
    {
        machine = addFor(machineCode, APS,
                         {{ROBN_, u"KING OF SPADES"},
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

    Row machine;
};
