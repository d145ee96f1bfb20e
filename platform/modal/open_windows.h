// The windows that are open now, shared by the windows, the guard of all input and the start of a program.
#pragma once

#include "platform/modal/modal.h"

#include <vector>

namespace windows {

std::vector<ModalWindow*>& running();      // the one on top last
std::vector<const ModalWindow*>& opened(); // those whose run() has not returned yet, the innermost last
bool isOver(const QWidget* window, const QWidget* below);
ModalWindow* topForm(); // the one on top, unless a dialog of Qt's own lies over it
bool belongsTo(const ModalWindow& top, const QWindow& window); // its own one, or a helper window of it

// The guard of all input.
void guardInput();  // from now on
void allClosed();   // the program ends now, or begins anew
void giveNextKey(); // of those that wait

} // namespace windows
