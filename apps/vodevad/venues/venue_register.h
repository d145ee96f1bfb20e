// The list of the venues of one company, where they are added, edited and removed.
#pragma once

#include "platform/tables/table.h"

#include <QString>

namespace venues {

// The search text is shared with the register of companies.
void REGISTER_OBJECTS(const QString& folder, const tables::Row& company, QString& searchText);

} // namespace venues
