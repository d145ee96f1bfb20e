// Which account a screen asks for: the machine, whose items of it, and whether they can be changed.
#pragma once

#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "shared/database/layouts.h"

namespace account_window {

struct MachineAccount {
    tables::Row machine = {}; // its row in the register, in the history or in a control table
    database::Records records = database::Records::Live;

    bool protect = false; // nothing can be changed
    QString sifra = u"00001"_s;
    QString ime1 = u"Error in data | Greška u podacima"_s; // both lines of the title
    QString ime2 = u"Error in data | Greška u podacima"_s;
    QString grupa = u"00"_s;
    QString objekat = u"*** Property | Objekat ***"_s;
    qint64 odnos = 1;        // one step of the mechanical counters is so many of the electronic ones
    QDate datumhistory = {}; // in the history: the items that went there on this day
    QString filter = u"*"_s; // else only the items of this company number

    // Everything that the machine's row holds; ratio, protection and filter are the caller's.
    static MachineAccount of(const tables::Row& machine, database::Records records = database::Records::Live);
};

// The ratio on the machine's counter card; 1 without a card.
qint64 counterRatio(const tables::Table& counters, const tables::Row& machine,
                    database::Records records = database::Records::Live);

} // namespace account_window
