// The service lines that the worker has entered for the machine of a package row. Both are modal.
#pragma once

#include "platform/tables/row.h"

namespace package {

void PACKAGE_SERVICE(const tables::Row& machine);         // only to be looked at
void COMPANY_PACKAGE_SERVICE(const tables::Row& machine); // the worker's own, in which he writes

QString dossierName(const tables::Row& machine); // what the title of its dossier calls the machine

} // namespace package
