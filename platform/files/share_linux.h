// Folders of other computers.
#pragma once

#include <QString>

namespace files::system {

// A share of Windows or Samba. The system keeps in mind for a while what its files are called, how long they are and
// what they hold, and doesn't notice what other stations change meanwhile: it has to be asked each time.
bool isOnShare(const QString& nativePath);

} // namespace files::system
