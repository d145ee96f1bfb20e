// What a print of the worker's screen takes its readings from: the rows that it shows, and for a bill all of them.
#pragma once

#include "apps/package/edition/package_files.h"

#include <vector>

namespace package {

struct ListedRows {
    const tables::Table& table;
    tables::Order order; // all rows, or an extract
    tables::Row current;

    // Whether it has the current row's values in `same`.
    bool isBesideCurrent(const tables::Row& row, std::initializer_list<tables::Field> same) const
    {
        return std::ranges::all_of(same, [&](tables::Field field) { return row.text(field) == current.text(field); });
    }

    // The worker's own readings, in the order of the screen; only those that have the current row's values in `same`.
    std::vector<tables::Row> newReadings(std::initializer_list<tables::Field> same = {}) const
    {
        std::vector<tables::Row> readings;
        table.forEach(order, [&](const tables::Row& row) {
            if (!isCompanyRow(row) && isBesideCurrent(row, same))
                readings.push_back(row);
            return true;
        });
        return readings;
    }
};

} // namespace package
