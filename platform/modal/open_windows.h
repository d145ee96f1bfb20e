// The windows that are open now, for those in this folder who share them: the windows and the guard of all input.
#pragma once

#include "platform/modal/modal.h"

#include <vector>

namespace windows {

std::vector<ModalWindow*>& running();      // the one on top last
std::vector<const ModalWindow*>& opened(); // those whose run() has not returned yet, the innermost last
bool isOver(const QWidget* window, const QWidget* below);

// The guard of all input.
void guardInput();  // from now on
void allClosed();   // the program ends now, or begins anew
void giveNextKey(); // of those that wait

} // namespace windows
