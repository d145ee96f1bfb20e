// What the worker's screen shows at the moment; every print takes its readings from there.
#pragma once

#include "apps/package/edition/package_files.h"

#include <vector>

namespace package {

struct ListedRows {
    const tables::Table& table;
    tables::Order order; // all rows, or an extract
    tables::Row current;

    // The worker's own readings, in the order of the screen; only those that have the current row's values in `same`.
    std::vector<tables::Row> newReadings(std::initializer_list<tables::Field> same = {}) const
    {
        std::vector<tables::Row> readings;
        table.forEach(order, [&](const tables::Row& row) {
            const auto agrees = [&](tables::Field field) { return row.text(field) == current.text(field); };
            if (!isCompanyRow(row) && std::ranges::all_of(same, agrees))
                readings.push_back(row);
            return true;
        });
        return readings;
    }
};

} // namespace package
