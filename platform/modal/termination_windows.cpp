#include "platform/modal/termination.h"

namespace windows {

// Windows announces the end of a session through Qt alone, and stops a program by closing its windows.
void onTermination(QObject*, const std::function<void()>&) {}

} // namespace windows
