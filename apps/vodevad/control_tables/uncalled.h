// Offered by no button or menu.
#pragma once

#include "apps/vodevad/control_tables/control_table.h"

namespace control_tables {

// After a question the table is closed and opened again; where that fails it stays closed.
void REKONSTRUKCIJABROWSERA(tables::Table& table, Kind kind);

} // namespace control_tables
