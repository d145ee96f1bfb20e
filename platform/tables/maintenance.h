// Whole-table work: creating, packing, changing the structure, totals. Each builds the new file beside the old
// one, checks it, and puts it in place; a stop at any moment leaves the old table or the new one.
#pragma once

#include "platform/tables/result.h"
#include "platform/tables/table.h"

#include <QString>

#include <functional>
#include <span>
#include <vector>

namespace tables {

bool tableExists(const QString& folder, const TableLayout& layout);

// An empty table with its indexes. A table that holds rows is never replaced (Outcome::Held).
Result createTable(const QString& folder, const TableLayout& layout);

// Removes the rows marked as deleted and those that `isDead` names; the others keep their order. Needs an exclusive
// table; the table stays open and its indexes are true.
Result pack(Table& table, const std::function<bool(const Row&)>& isDead = {});

// Builds all indexes of the layout anew, as a user asks for it; needs an exclusive table.
Result rebuildIndexes(Table& table);

// Rewrites every row (exclusive): `change` edits the row; returning false leaves it out of the new file.
Result rewrite(Table& table, const std::function<bool(Row&)>& change);

// The same for several tables of one folder: all of them are rewritten, or none.
struct Rewriting {
    Table& table;
    std::function<bool(Row&)> change;
};
Result rewrite(const std::vector<Rewriting>& tables);

// Carries a table over into the present layout by field name; fields of another type go through text. Marked rows
// come along marked. The old file stays beside it as NAME.OLD until the next change of structure.
Result changeStructure(const QString& folder, const TableLayout& layout);

// Appends all rows of another table by field name, as one batch.
Result appendRows(Table& to, const Table& from, const std::function<bool(Row&)>& amend = {});

// One row for each run of equal keys in the order: the first row of the run with the listed numbers summed.
// An empty key is a run of its own.
Result totalByKey(const Table& from, const Order& order, const char* key, std::span<const Field> summed, Table& into);

} // namespace tables
