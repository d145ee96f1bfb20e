// A program that is waited for opens its windows as dialogs of the window that waits, so that they cannot slip behind
// it.
#pragma once

#include <QtGlobal>

namespace windows {

// In the environment of the started program: the number that the system has for the waiting window.
inline constexpr char waitingWindowVariable[] = "VODEVAD_WAITING_WINDOW";

// That number for the window on top, or 0. Set when the first window opens: who starts programs knows no windows.
inline quintptr (*numberOfTopWindow)() = nullptr;

} // namespace windows
