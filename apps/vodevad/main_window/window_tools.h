// Services around the main window that no button or menu entry offers.
#pragma once

#include "apps/vodevad/main_window/desk.h"
#include "platform/text/literals.h"

namespace main_window {

void OBNOVA(Desk& desk, windows::Form& screen); // shows the report period anew, then the screen on top
void SIZE_WINDOW(const QWidget& window);        // shows its size under that of the window on top
void FAJLSERVERDLL(Desk& desk);                 // where the database lies, for installations with a file server
void NAPRAVICRTU();                             // says that there is no such function any more

// Fonts of texts in Cyrillic letters
inline const QString CIR_TAHOMA_10 = u"10.Tahoma"_s;
inline const QString CIR_CALIBRI_10 = u"10.Calibri"_s;
inline const QString CIR_CONSOLAS_10 = u"10.Consolas"_s;
inline const QString CIR_VERDANA_10 = u"10.Verdana"_s;

} // namespace main_window
