// Operations of this folder that nothing calls: the text forms of the prints that the screens make as pages.
#pragma once

#include "shared/books/cards.h"

namespace books {

void STAMPAJ_REGISTAR_KARTICU(const QString& folder, database::Records records, const tables::Row& machine);
void STAMPAJ_SERVISNU(const QString& folder, database::Records records, const tables::Row& machine, const Rows& lines);
void STAMPAJ__SERVISNU_KNJIZICU_OBJEKTA(const QString& folder);

} // namespace books
