// The system's wish that the program stops: a signal, or the end of the session.
#pragma once

#include <functional>

class QObject;

namespace windows {

void onTermination(QObject* context, const std::function<void()>& stop); // called from the event loop

} // namespace windows
