// The dossier of a machine: a text in which the users keep notes about it, the newest at the top, and the folder in
// which it lies with the machine's other documents.
#pragma once

#include <QString>

namespace notes {

// FIRME\DOCUMENTS\00123 in the program folder, made when it is missing. Whatever a code holds, it is one folder in
// there.
QString documentsFolder(const QString& machine);

// Puts today's date above the note, opens it in the note editor and returns when the user has left it. A note that a
// word processor has saved stays as it is and opens there.
void DOSIJE_DOC(const QString& machine, const QString& name);

} // namespace notes
