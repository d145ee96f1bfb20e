// The message box on the screen.
#pragma once

#include "platform/boxes/service.h"

namespace boxes {

int showAlert(const Alert& alert);

} // namespace boxes
