// The list of the venues of one company, where they are added, edited and removed.
#pragma once

#include "platform/tables/table.h"

#include <QString>

namespace venues {

// Asks when machines earned money under that code in a venue that is no longer in the list: a venue that gets the code
// gets them on its bills.
bool mayTakeCode(const QString& folder, const QString& company, const QString& code);

// The search text is shared with the register of companies.
void REGISTER_OBJECTS(const QString& folder, const tables::Row& company, QString& searchText);

} // namespace venues
