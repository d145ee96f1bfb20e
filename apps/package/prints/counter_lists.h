// The worker's new readings with their counters, on paper.
#pragma once

#include "apps/package/prints/listed_rows.h"

namespace package {

// In the preview: a page for each venue, which the collector and the owner sign.
void COMPANY_PACKAGE_RODUZUVE_LIST(const ListedRows& listed, Venues venues);

// In the text viewer: two lines for each reading.
void SPISAK_WITH_COUNTERS_TXT(const ListedRows& listed);

} // namespace package
