// Changing some fields in many rows of one or several tables, all of it or nothing.
#pragma once

#include "platform/tables/result.h"
#include "platform/tables/row.h"

#include <QString>

#include <functional>
#include <vector>

namespace tables {

struct RowsToChange {
    const TableLayout& layout;
    std::function<void(Row&)> change; // sees every row, some more than once, and sets what has to be different
    std::function<bool(const Row&)> leaves = {}; // rows that go for good; for that the table is needed alone
};

// The tables are opened shared, so that other stations only wait for the moment of writing. When very many rows change,
// new files are quicker than a journal of all rows: then the tables are needed alone. Held, or DoesNotFit for a
// field that an old file lacks: nothing was changed.
Result changeRows(const QString& folder, const std::vector<RowsToChange>& tables);

} // namespace tables
