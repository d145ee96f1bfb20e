// The system's wish that the program stops: a signal, or the end of the session.
#pragma once

#include <functional>

class QObject;

namespace windows {

void onTermination(QObject* context, const std::function<void()>& stop); // called from the event loop

// A dialog of the system's own, such as that of a printer, lies over all windows and is none of Qt's. True = there was
// one, and it has been asked to close.
bool closeSystemDialog();

} // namespace windows
