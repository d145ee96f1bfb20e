// Files and pictures on the clipboard, in the forms that file managers and picture programs read.
#pragma once

#include <QStringList>

class QImage;

namespace galvina {

struct ClipboardFiles {
    QStringList paths;
    bool cut = false;
};
void copyToClipboard(const ClipboardFiles& files);
ClipboardFiles clipboardFiles();

void copyToClipboard(const QImage& picture); // with its alpha channel beside it

} // namespace galvina
