// Tables that are made anew from other data, and the labels of such a table: each is one line of text in a file beside
// it. A stop at any moment leaves the old table or the new one, with its own labels or without: it is then made again.
#pragma once

#include "platform/tables/layout.h"
#include "platform/tables/result.h"
#include "platform/tables/row.h"

#include <functional>
#include <optional>

namespace tables {

using AddRow = std::function<void(const Row&)>;

struct Labels {
    QString covers; // NAME.CFG: such as its period
    QString source; // NAME.SRC: the data that it was made from
};

// `fill` adds the rows, each of the structure of the layout, which has no indexes. Whatever file lies there is
// replaced, also a damaged one; Held = somebody has it open.
Result remakeTable(const QString& folder, const TableLayout& layout, const std::function<void(const AddRow&)>& fill,
                   const std::optional<Labels>& labels = {});

// Trimmed; missing or not readable = empty.
QString labelOf(const QString& folder, const TableLayout& layout); // what it covers
QString sourceOf(const QString& folder, const TableLayout& layout);

} // namespace tables
