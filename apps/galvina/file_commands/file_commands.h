// The everyday file work of the main window: folders and favourites, copy, move, delete, clipboard, the listing.
#pragma once

#include "apps/galvina/file_commands/transfer.h"

class QWidget;

namespace galvina {

class TForm_main;

void addFileCommands(TForm_main& window);

// Asks for the folder and the overwrite rule over `owner`, does the work and tells how it went.
void transferToChosenFolder(TForm_main& window, QWidget* owner, const QString& title, Transfer how,
                            const QStringList& paths, const QString& startFolder);

} // namespace galvina
