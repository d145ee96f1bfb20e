// The help texts of the two windows.
#pragma once

namespace control_tables {

void TXT_UPUTSTVO_ZA_RAD(); // making the tables
void VIDI_HELP();           // reading one

} // namespace control_tables
