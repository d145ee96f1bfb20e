// The prompt for one or a few values, and the date pop-up.
#pragma once

#include "platform/boxes/service.h"

namespace boxes {

std::optional<QStringList> showPrompt(const Prompt& prompt);
std::optional<QDate> showCalendar(QDate start);

} // namespace boxes
