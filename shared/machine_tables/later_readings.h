// December is read in January, when the next business year has begun: a report of December that is made in the old year
// lacks those readings, under the same name as the right one.
#pragma once

#include "shared/settings/period.h"

namespace machine_tables {

// The period under the name that a report made from this data folder must bear: when a later business year holds other
// readings of it, the name says so. With a machine's code only its readings count.
settings::Period periodToReport(const QString& dataFolder, const settings::Period& period, const QString& machine = {});

} // namespace machine_tables
