#include "apps/vodevad/account_window/machine_account.h"

#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/machines/machine_rows.h"

namespace account_window {

using namespace database;

MachineAccount MachineAccount::of(const tables::Row& machine, Records records)
{
    MachineAccount account{.machine = machine, .records = records};
    account.sifra = machine.text(ROBS_);
    account.ime1 = machine.text(ROBN_) + u' ' + machine.text(ROBK_);
    // Below the headings of the title, which stand 17 characters apart.
    account.ime2.clear();
    for (const Field part : {TIP1_, SERBR1_, TIP2_, SERBR2_, TIP3_, SERBR3_})
        account.ime2 += machine.wholeText(part) + u"  "_s;
    account.grupa = machine.text(GRUP_);
    account.objekat = machine.text(OBJEKAT_);
    account.datumhistory = machine.date(DATOTP_);
    return account;
}

qint64 counterRatio(const tables::Table& counters, const tables::Row& machine, Records records)
{
    return machines::counterRatio(counters.row(machines::cardRow(counters, machine, records)));
}

} // namespace account_window
