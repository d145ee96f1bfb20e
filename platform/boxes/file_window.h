// The dialog for a file or a folder on the screen.
#pragma once

#include "platform/boxes/service.h"

namespace boxes {

QString showFileDialog(const FileChoice& choice);

} // namespace boxes
