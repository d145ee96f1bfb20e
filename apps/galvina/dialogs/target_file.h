// Asks for the name under which a picture is to be saved, and saves it there.
#pragma once

#include "apps/galvina/files/job_targets.h"

namespace galvina {

// A name typed without an extension gets that of the proposed path. Of one that is there the dialog has asked. Nothing
// = cancelled.
std::optional<Target> chooseTargetFile(const QString& englishTitle, const QString& proposed,
                                       const QString& filter = {});

// Tells what failed.
bool savePicture(const Target& target, const std::function<bool(const QString& path, QString* reason)>& write);

void showNotSaved(const QString& path, const QString& englishReason);

} // namespace galvina
