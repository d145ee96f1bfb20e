// The everyday file work of the main window: folders and favourites, copy, move, delete, clipboard, the listing.
#pragma once

#include "apps/galvina/file_commands/transfer.h"

class QWidget;

namespace galvina {

class TForm_main;

void addFileCommands(TForm_main& window);

struct Destination {
    QString folder; // exists
    OverwriteMode mode;
};

// "Copy to folder..." and "Move to Folder...": asks for the folder and the overwrite rule over `owner`. Without a start
// folder it offers the one that the main window shows.
std::optional<Destination> chooseDestination(TForm_main& window, QWidget* owner, Transfer how,
                                             const QString& startFolder = {});

// The same, does the work and tells how it went.
void transferToChosenFolder(TForm_main& window, QWidget* owner, Transfer how, const QStringList& paths,
                            const QString& startFolder = {});

} // namespace galvina
