// Starts what a reminder's launch text names: "open FILE", or a keyword of the settings and its parameters.
#pragma once

#include "tools/reminder/settings.h"

namespace reminder {

void launch(const QString& launchText, const Settings& settings, const QString& dataFolder);

} // namespace reminder
