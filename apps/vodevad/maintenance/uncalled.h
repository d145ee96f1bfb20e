// Operations of this folder that nothing calls. Each changes all rows of a table, or none.
#pragma once

#include <QString>

namespace maintenance {

void MAKE_PROFIT(const QString& folder); // divides every counter state of every reading by 3
void TEST18(const QString& folder);      // overwrites the components and names of all machines, unasked
void TEST111(const QString& folder);     // copies NAHO_ into NALO_ in GK_1.DBF

} // namespace maintenance
