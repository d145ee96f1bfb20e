// Plays a WAV file without waiting for its end; a missing file or player is silent.
#pragma once

#include <QString>

namespace boxes {

void playSound(const QString& wavFile);

} // namespace boxes
