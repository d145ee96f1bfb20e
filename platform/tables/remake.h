// Tables that are made anew from other data, and the label that says what such a table covers: one line of text in the
// file NAME.CFG beside it. A stop at any moment leaves the old table with its label, or the new one with its own.
#pragma once

#include "platform/tables/layout.h"
#include "platform/tables/result.h"
#include "platform/tables/row.h"

#include <functional>
#include <optional>

namespace tables {

using AddRow = std::function<void(const Row&)>;

// `fill` adds the rows, each of the structure of the layout, which has no indexes. Whatever file lies there is
// replaced, also a damaged one; Held = somebody has it open.
Result remakeTable(const QString& folder, const TableLayout& layout, const std::function<void(const AddRow&)>& fill,
                   const std::optional<QString>& label = {});

QString labelOf(const QString& folder, const TableLayout& layout); // trimmed; missing or not readable = empty

} // namespace tables
