#include "shared/settings/fonts.h"

#include "shared/settings/settings.h"

namespace settings {
namespace {

// The default is written out, so that the user finds the line to edit. A folder that cannot be written does without.
QString readFont(const Text& font)
{
    if (!font.isStored())
        (void)font.set(font.standard.toString());
    return font.get();
}

} // namespace

Fonts FONT_READ()
{
    return {.get_font = readFont(entryFont), .say_font = readFont(labelFont), .all_font = readFont(otherFont)};
}

} // namespace settings
