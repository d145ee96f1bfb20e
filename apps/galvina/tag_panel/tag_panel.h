// Shows the selected photo in the main window (summary, preview, status bar) and edits its most used tags there.
#pragma once

class QImage;

namespace galvina {

class TForm_main;

void addTagPanel(TForm_main& window);

void showInPreview(TForm_main& window, const QImage& image); // until another photo is selected

} // namespace galvina
