// New names for all machines, made of what they are built from.
#pragma once

#include "platform/tables/row.h"

#include <QString>

namespace maintenance {

// Scheme 1 to 4; 0 or another number gives nothing.
QString machineName(const tables::Row& machine, int scheme);

} // namespace maintenance
