// The three control tables: making one, and opening it.
#pragma once

#include "platform/tables/table.h"
#include "shared/settings/period.h"

namespace control_tables {

using Kind = settings::Period::Kind;

const tables::TableLayout& layoutOf(Kind kind);

// The table of the period's kind, anew. False = the user was told why not; the old table and its label stay.
bool RADNI__SPISAK_SVIH_APARATA(const QString& dataFolder, const settings::Period& period);

// Not open = the user was told why.
tables::Table START_VODEVAD_DBF(Kind kind);

} // namespace control_tables
