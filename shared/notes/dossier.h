// The dossier of a machine: a text in which the users keep notes about it, the newest at the top, and the folder in
// which it lies with the machine's other documents.
#pragma once

#include <QString>

namespace notes {

// "...\FIRME\DOCUMENTS\00123" beside the firm that owns the data folder, so that all workplaces see it; for any other
// data folder in the program folder. It is made when it is missing. Whatever a code holds, it is one folder in there.
QString documentsFolder(const QString& dataFolder, const QString& machine);

// Opens the note in the note editor, below today's date, and returns when the user has left it. A note that a word
// processor has saved opens there.
void DOSIJE_DOC(const QString& dataFolder, const QString& machine, const QString& name);

} // namespace notes
