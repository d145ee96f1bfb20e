// The documents that the office keeps about a machine, in a folder of its own.
#pragma once

#include <QString>

namespace service {

// Lets the user open one document of the machine after the other, until he leaves the file dialog.
void DOCUMENTS_DOC(const QString& machine);

} // namespace service
