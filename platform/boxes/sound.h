// Plays a WAV file without waiting for its end; a missing file is silent, and without a player the system beeps.
#pragma once

#include <QString>

namespace boxes {

void playSound(const QString& wavFile);

} // namespace boxes
