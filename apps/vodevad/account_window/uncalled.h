// Operations of this folder that nothing calls.
#pragma once

#include "platform/windows/form.h"

namespace account_window {

void POSLEEDIT(windows::Form& screen);  // shows everything anew and drops the keys typed meanwhile
void VELICINA();                        // shows the size of the window on top
void ENTER();                           // as if Enter had been pressed
QString SALDO(const tables::Row& item); // a reading has no balance of its own: empty

} // namespace account_window
