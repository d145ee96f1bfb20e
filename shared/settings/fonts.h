// The fonts of the register card windows, as the user may set them in SOLVAR.INI.
#pragma once

#include <QString>

namespace settings {

struct Fonts {        // texts such as "11.Consolas Bold"
    QString get_font; // entry fields
    QString say_font; // labels
    QString all_font; // every other item without a font of its own
};

Fonts FONT_READ(); // also writes the default of each font that the file lacks, so that the user finds the key

} // namespace settings
