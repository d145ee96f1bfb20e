// "Resize Images", "Rotate Images" and "Convert Images" for the files selected in the main window.
#pragma once

#include <QStringList>

class QWidget;

namespace galvina {

class TForm_main;

void addBatchTools(TForm_main& window);

void resizeImages(TForm_main& window, QWidget* owner, const QStringList& files); // the dialog and its work

} // namespace galvina
