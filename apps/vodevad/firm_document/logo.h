// The firm's logo at the top of a new dossier.
#pragma once

#include <QString>

namespace firm_document {

// Puts the text of RTF\LOGORTF.RTF in place of the document's opening. That text must open the document and leave it
// open; with any other, and on any failure, the document stays as it is.
void UBACI_LOGO(const QString& document);

} // namespace firm_document
