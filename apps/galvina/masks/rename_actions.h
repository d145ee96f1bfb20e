// "Rename Files", "Test Rename" and "Rename Mask Editor" of the main window.
#pragma once

namespace galvina {

class TForm_main;

void addRenaming(TForm_main& window);

} // namespace galvina
