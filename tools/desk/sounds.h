// The three sounds of the desk tools. The suite's own tones are mostly silent, and an alarm must be heard.
#pragma once

namespace desk {

enum class Sound { Beep, Information, Error };

void play(Sound sound); // without waiting

} // namespace desk
