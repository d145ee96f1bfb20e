// The question for a range of dates, for callers that have their own to start from. PERIOD_DATUMA2 in boxes.h is the
// same question on the range that the program keeps.
#pragma once

#include "platform/boxes/boxes.h"

namespace boxes {

std::optional<DateRange> askPeriod(const QString& title, DateRange start); // nothing is kept

} // namespace boxes
