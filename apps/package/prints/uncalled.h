// Operations of this folder that nothing calls.
#pragma once

#include "apps/package/prints/listed_rows.h"

namespace package {

void SPISAK_WITH_COUNTERS_SVI_OBJEKTI_FR(const ListedRows& listed);
void SPISAK_WITH_COUNTERS_SVI_OBJEKTI_TXT(const ListedRows& listed);

} // namespace package
