// The entry form while it is open: the item that is typed, the reading before it, and what its fields share.
#pragma once

#include "apps/vodevad/entry/entry_form.h"
#include "platform/windows/form.h"
#include "shared/accounts/steps/edited_reading.h"
#include "shared/accounts/steps/storing.h"

namespace entry {

// Of the fields that only show something, of the current counters, and of what is typed above them.
constexpr windows::Colours boja_zelena{windows::darkRed, windows::cyan}, boja_zuta{windows::darkRed, windows::grey},
    boja_zuta_cr{windows::pink, windows::grey};

struct EntryWork {
    EntryWork(const session::Session& session, accounts::AccountWorkCopy& account, tables::RecordNumber item,
              const EntryMachine& machine, bool edit_kljuc, qint64 odnos);

    void calculate();         // the item anew, and everything that the form shows of it and the one before
    accounts::Ending store(); // after Open what was typed stays here, else the form shows what is stored

    const session::Session& session;
    const EntryMachine& machine;
    accounts::EditedReading reading;
    windows::RowEditor item;
    const accounts::ItemValues previous; // what the item was counted from when the form was opened
    const qint64 odnos;
    const bool oprotect;   // nothing can be changed
    bool lControl = false; // the marks of the counter grid are hidden
    windows::Form form;
};

} // namespace entry
