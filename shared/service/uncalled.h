// Operations of this folder that nothing calls.
#pragma once

#include <QString>

namespace service {

// Only shows which documents a machine has: the chosen one is not opened.
void XDOCUMENTS_DOC(const QString& machine, const QString& name);

} // namespace service
