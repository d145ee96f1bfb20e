// The wait window on the screen. It comes when the work has gone on for a moment, so that short work shows nothing.
#pragma once

#include "platform/boxes/service.h"

namespace boxes {

std::unique_ptr<WaitWindow> showWait(const QString& text, qint64 count);

// Puts the open wait windows aside while a box needs the user.
class PauseWaits {
public:
    PauseWaits();
    ~PauseWaits();
    PauseWaits(const PauseWaits&) = delete;
    PauseWaits& operator=(const PauseWaits&) = delete;

private:
    bool any_;
};

} // namespace boxes
