// What this computer has mounted: its own disks, folders of other computers, cards.
#pragma once

#include <QString>

namespace files::system {

// A share of Windows or Samba. The system keeps in mind for a while what its files are called, how long they are and
// what they hold, and doesn't notice what other stations change meanwhile: it has to be asked each time.
bool isOnShare(const QString& nativePath);

// A memory card or a stick (FAT, exFAT). There the name of a file also holds where its content lies, and a new name
// leads nowhere until the file is written once more. The system does that up to half a minute later: who pulls the card
// out before has neither the old file nor the new one.
bool isOnCard(const QString& nativePath);

} // namespace files::system
