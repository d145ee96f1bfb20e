// Operations of this folder that nothing calls.
#pragma once

#include "platform/windows/form.h"

namespace account_window {

void POSLEEDIT(windows::Form& screen); // shows everything anew and drops the keys typed meanwhile
void VELICINA();                       // shows the size of the window on top
void ENTER();                          // as if Enter had been pressed

} // namespace account_window
