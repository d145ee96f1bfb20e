// New names for all machines, made of what they are built from.
#pragma once

#include "platform/tables/row.h"

#include <QString>

namespace maintenance {

// Scheme 1 to 4, the first in capital letters. A machine whose card has none of its parts keeps its name.
QString machineName(const tables::Row& machine, int scheme);

} // namespace maintenance
