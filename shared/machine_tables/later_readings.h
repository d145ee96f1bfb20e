// December is read in January, when the next business year has begun: a report of December that is made in the old year
// lacks those readings, under the same name as the right one.
#pragma once

#include "shared/settings/period.h"

#include <optional>

namespace machine_tables {

// The period under the name that a report made from this data folder must bear. When a later business year holds other
// readings of it, the user is asked first, and the name says so on the screen and on paper. Nothing = he
// makes the report in that year. With a machine's code only its readings count.
std::optional<settings::Period> periodToReport(const QString& dataFolder, const settings::Period& period,
                                               const QString& machine = {});

} // namespace machine_tables
