// The searches by name and by code that every list of machines has.
#pragma once

#include "platform/windows/browse.h"

namespace register_list {

// Empty = cancelled.
QString askPartOfName();
QString askCode(); // five digits: "12" and " 12a" are 00012, what is no number is 00000

// To the first row of the order whose name holds the text; a box tells whether there is one.
void goToName(windows::BrowseView& list, const tables::Table& machines, const tables::Order& order,
              const QString& wanted);

} // namespace register_list
