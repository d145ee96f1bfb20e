// The index builders as screens call them: a table that is held elsewhere is shown in a box.
#pragma once

#include "shared/database/database.h"

namespace database {

// Rebuilds every index of the folder; returns a line for each table that was left out, with the reason.
QStringList NTX_NAPRAVI(const QString& folder);
void reportNotRebuilt(const QStringList& skipped, const QString& title); // the closing box for those lines

// One table; false when it is missing or busy (the box has been shown).
bool rebuildOrReport(const QString& folder, const TableLayout& layout); // one of databaseTables

} // namespace database
