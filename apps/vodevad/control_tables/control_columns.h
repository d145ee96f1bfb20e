// The columns of a control table in their seven sections. Their rules know the order that the table is shown in.
#pragma once

#include "apps/vodevad/control_tables/sort_orders.h"
#include "platform/windows/browse.h"

namespace control_tables {

using ControlColumn = windows::Column<OrderName>;
extern const ControlColumn controlColumns[81];

inline constexpr windows::Colours sortedBy{windows::darkRed, windows::yellow};
inline constexpr windows::Colours mismatch{windows::readableText, windows::pink};

} // namespace control_tables
