// Takes a picture of the whole screen at a hot key, into a file or onto the clipboard.
#pragma once

namespace galvina {

class TForm_main;

void addScreenCapture(TForm_main& window);

} // namespace galvina
