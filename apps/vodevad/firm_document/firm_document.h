// The firm's dossier of one business year: an RTF document that the user writes in with a word processor.
#pragma once

#include "shared/session/firm_marks.h"

namespace firm_document {

// Opens it, after making it where it is missing. One that is there is never written to.
void START_ABIWORD(const session::DataFolder& data);

// A new document with the cover page in Cyrillic; a box says whether it was made.
bool MAKE_RTF_PRAZNO(const QString& path, const session::FirmMarks& marks);

} // namespace firm_document
