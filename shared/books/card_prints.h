// The card or the service book of one machine as a page, written into the folder TXT and opened. Every failure ends in
// a box.
#pragma once

#include "shared/books/cards.h"

namespace books {

// The card of a machine of the firm. A table that cannot be opened is named in a box, and its items are missing.
Card readCard(const QString& folder, database::Records records, const tables::Row& machine, CardTables::Wanted wanted);

// In the office: opened by the desktop.
void STAMPAJ_REGISTAR_KARTICU_HTML(const QString& folder, database::Records records, const tables::Row& machine);
void STAMPAJ_SERVISNU_HTML(const QString& folder, database::Records records, const tables::Row& machine,
                           const Rows& lines);

// At a worker's, for a row of his package: always in code page 1250, and opened in the viewer that he has chosen.
void XSTAMPAJ_SERVISNU_HTML(const tables::Row& machine, const Rows& lines);

} // namespace books
