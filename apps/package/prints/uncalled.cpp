#include "apps/package/prints/uncalled.h"

#include "apps/package/prints/counter_lists.h"

namespace package {

void SPISAK_WITH_COUNTERS_SVI_OBJEKTI_FR(const ListedRows& listed)
{
    COMPANY_PACKAGE_RODUZUVE_LIST(listed, Venues::All);
}

void SPISAK_WITH_COUNTERS_SVI_OBJEKTI_TXT(const ListedRows& listed)
{
    SPISAK_WITH_COUNTERS_TXT(listed);
}

} // namespace package
