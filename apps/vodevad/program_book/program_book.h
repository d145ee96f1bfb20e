// The manual of the main program, in Serbian and in English.
#pragma once

#include <QString>

namespace program_book {

// Writes it anew into HLP of the program folder, and shows it.
void KNJIGA_OVOG_PROGRAMA(const QString& cProgramName);

} // namespace program_book
