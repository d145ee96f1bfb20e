// Switches the whole suite between its two ways of reaching the database: through the server (ADS) or directly (LOC).
#pragma once

#include <QString>

namespace dbtoggle {

void ADS_KALDERIX(); // one question, at most one change, one closing box

QString NETNAME(); // of this computer

} // namespace dbtoggle
