// The pages "Structure" and "Calendar" of the folder panel, with their menus.
#pragma once

namespace galvina {

class TForm_main;

void addVirtualTrees(TForm_main& window);

} // namespace galvina
