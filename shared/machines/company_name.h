// The machine register cuts a company's name at 30 letters. Papers that a company signs show all of it.
#pragma once

#include "platform/tables/table.h"

namespace machines {

// As the company register has it; else the machine's own. `companies` may be closed.
QString fullCompanyName(const tables::Table& companies, const QString& number, const QString& nameOfMachine);

} // namespace machines
