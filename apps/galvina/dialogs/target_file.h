// Asks for the name under which a picture is to be saved, and saves it there.
#pragma once

#include "platform/files/place_file.h"

namespace galvina {

// A name typed without an extension gets that of the proposed path. A name that is taken, also in another letter
// case, comes back only when the user wants that file replaced. Nothing = cancelled.
std::optional<files::exact::Place> chooseTargetFile(const QString& englishTitle, const QString& proposed,
                                                    const QString& filter = {});

// Asks when somebody else has taken the name meanwhile, and tells what failed.
bool savePicture(const files::exact::Place& chosen,
                 const std::function<bool(const QString& path, QString* reason)>& write);

void showNotSaved(const QString& path, const QString& englishReason);

} // namespace galvina
