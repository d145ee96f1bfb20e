// Hands written pages to the program that shows them. Every failure ends in a box.
#pragma once

#include "platform/boxes/boxes.h"

namespace viewer {

// Of an HtmlPage or a TextReport. False after the box; a file of an earlier run is then as it was.
template <class Document>
[[nodiscard]] bool writeOrReport(const Document& document, const QString& path)
{
    QString reason;
    if (document.write(path, &reason))
        return true;
    boxes::C_GRESKA(path + u';' + reason, u"File not written:"_s);
    return false;
}

// Both return at once.
void showOnDesktop(const QString& path);      // in the default program of the desktop
void showInChosenViewer(const QString& path); // in that of viewer_settings.h

} // namespace viewer
