// The card with the counters of one row of a package. Both are modal.
#pragma once

#include "apps/package/edition/edition.h"
#include "apps/package/readings/open_package.h"

namespace package {

// Only to be looked at.
void PACKAGE_EDIT(OpenPackage& package, tables::RecordNumber record);

// The worker types a reading beside the one before it; a row that came from the company takes no change.
void COMPANY_PACKAGE_EDIT(OpenPackage& package, tables::RecordNumber record, Edition edition);

} // namespace package
