// Between a program that waits for another one, and that one.
//
// The windows of the one that is waited for open as dialogs of the window that waits, so that they cannot slip behind
// it.
#pragma once

#include <QtGlobal>

#include <functional>

namespace windows {

// In the environment of the started program: the number that the system has for the waiting window.
inline constexpr char waitingWindowVariable[] = "VODEVAD_WAITING_WINDOW";

// That number for the window on top, or 0. Set when the first window opens: who starts programs knows no windows.
inline quintptr (*numberOfTopWindow)() = nullptr;

// Asks the program that is waited for to close its windows: who is told to end while it waits does that first, since it
// ends only after the other one. Empty = none is waited for.
inline std::function<void()> closeWaitedProgram;

} // namespace windows
