// The form in which the counters of one reading are typed.
#pragma once

#include "shared/accounts/steps/account_work_copy.h"
#include "shared/session/session.h"

namespace entry {

struct EntryMachine {      // whose account is open
    tables::Row card = {}; // its row in the register: the company that works with it now
    database::Records records = database::Records::Live;
};

// Runs the form on one item of the account until the user leaves it; then what he typed is stored. The item is
// calculated whenever a field is left. edit_kljuc: false = nothing can be changed. odnos: one step of
// the mechanical counters is so many of the electronic ones. Without any item a box asks to add one.
//
//   UPISUSTAVKU(session, account, browse.current(), {.card = machine, .records = records}, true, odnos);
void UPISUSTAVKU(const session::Session& session, accounts::AccountWorkCopy& account, tables::RecordNumber item,
                 const EntryMachine& machine, bool edit_kljuc, qint64 odnos);

} // namespace entry
