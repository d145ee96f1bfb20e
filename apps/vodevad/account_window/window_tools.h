// Services around the account window that no button offers; for trying things out.
#pragma once

#include "platform/windows/form.h"

namespace account_window {

void POSLEEDIT(windows::Form& screen); // shows everything anew and drops the keys typed meanwhile
void VELICINA();                       // shows the size of the window on top
void ENTER();                          // as if Enter had been pressed

} // namespace account_window
