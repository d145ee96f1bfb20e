// The register card of one machine: what it is made of, where it stands, its seals, start counters and stock.
#pragma once

#include "platform/tables/row.h"
#include "shared/database/layouts.h"
#include "shared/session/session.h"

namespace card {

// The card as the register opens it. `machine` is the machine's row as the calling list holds it, which may be a table
// derived from the register: the card works on the register itself. While it is open no other station can change the
// machine. False = nothing was opened; a box has shown why.
//
//   card::RK(session, machines.row(browse.record()), records, records == Records::History);
bool RK(const session::Session& session, const tables::Row& machine,
        database::Records records = database::Records::Live, bool xProtect = false);

// The card that was valid when an item of the machine's account was posted: the present one, or for the time in an
// earlier company the one that went into the history then. Without an item, as in a new account, it is the machine's
// own card. `machine` and `records` are those of the account.
bool REGISTER_CARD1(const session::Session& session, const tables::Row& item, const tables::Row& machine,
                    database::Records records = database::Records::Live, bool xProtect = false);

} // namespace card
