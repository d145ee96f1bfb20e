// Carries all tables of a firm and year over into the layouts of this version of the program.
#pragma once

#include <QString>

namespace maintenance {

// Asks, wants the operator code of level 7, and shows at the end what was changed and what was not.
void DBF_STRUCTURE(const QString& folder);

// The two halves: registers, and accounts. False = a table was held or could not be carried over (it has been
// reported); tables changed before that stay changed.
bool XX__MENJAJSTRUKTURU1(const QString& folder);
bool XX__MENJAJSTRUKTURU2(const QString& folder);

} // namespace maintenance
