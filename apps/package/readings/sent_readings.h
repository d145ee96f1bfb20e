// The worker's readings that have left his list: his folder keeps a copy of each package.
#pragma once

#include "platform/tables/table.h"

#include <QDate>
#include <QString>

#include <vector>

namespace package {

struct SentReading {
    tables::Row row;
    QString package; // the name of the copy
};
std::vector<SentReading> readingsInPackages(QDate readFrom = {}); // by date, and of one day as they were counted

// Those whose machine is in a company package, or a work package, that lacks them: from there its next reading would
// bill their money once more.
std::vector<SentReading> readingsNotIn(const tables::Table& package, const std::vector<SentReading>& sent);

} // namespace package
