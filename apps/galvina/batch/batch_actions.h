// "Resize Images", "Rotate Images" and "Convert Images" for the files selected in the main window.
#pragma once

namespace galvina {

class TForm_main;

void addBatchTools(TForm_main& window);

} // namespace galvina
