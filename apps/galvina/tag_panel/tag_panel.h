// Shows the selected photo in the main window (summary, preview, status bar) and edits its most used tags there.
#pragma once

namespace galvina {

class TForm_main;

void addTagPanel(TForm_main& window);

} // namespace galvina
