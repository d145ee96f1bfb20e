// The worker's readings that have left his list: his folder keeps a copy of each package.
#pragma once

#include "platform/tables/table.h"

#include <QDate>
#include <QStringList>

#include <vector>

namespace package {

std::vector<tables::Row> readingsInPackages(QDate writtenFrom = {}); // by date and time

// The machines whose sent readings a company package does not have: the next reading would bill their money once more.
QStringList machinesBilledAgain(const tables::Table& companyPackage);

} // namespace package
