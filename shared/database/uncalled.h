// Operations of this folder that nothing calls.
#pragma once

#include "shared/database/database.h"

namespace database {

// rebuildOrReport() for one table each.
bool XX__APSINDEX(const QString& folder, Records records = Records::Live);
bool XX__APCINDEX(const QString& folder, Records records = Records::Live);
bool XX__APRINDEX(const QString& folder, Records records = Records::Live);
bool XX__APXINDEX(const QString& folder, Records records = Records::Live);
bool XX__APTINDEX(const QString& folder, Records records = Records::Live);
bool APFIR_INDEX(const QString& folder);
bool APOBJ_INDEX(const QString& folder);

} // namespace database
