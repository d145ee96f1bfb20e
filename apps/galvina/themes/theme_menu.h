// View, "Themes...": chooses the theme and keeps its name in the settings.
#pragma once

namespace galvina {

class TForm_main;

void SetMenuThemes(TForm_main& window); // also applies the stored theme

} // namespace galvina
