// The list of the venues of one company, where they are added, edited and removed.
#pragma once

#include "platform/tables/table.h"

#include <QString>

namespace venues {

// `companies` stands open in the register of companies, which shares its search text. The company's row is held
// meanwhile, so that two stations never edit the same venues.
void REGISTER_OBJECTS(const QString& folder, tables::Table& companies, tables::RecordNumber company,
                      QString& searchText);

} // namespace venues
