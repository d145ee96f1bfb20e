// A whole control table as text: its totals, and the list of its machines. `period` is the label of the table.
#pragma once

#include "platform/tables/table.h"

namespace control_tables {

enum class ShownIn { Box, Viewer };

void ZBIR(const tables::Table& table, const QString& period, ShownIn where);
void UNITLIST(const tables::Table& table, const tables::Order& order, const QString& period);

} // namespace control_tables
