// What a print of the worker's screen takes its readings from: the rows that it shows.
#pragma once

#include "apps/package/edition/package_files.h"
#include "shared/database/widths.h"

#include <vector>

namespace package {

enum class Venues { Current, All };

struct ListedRows {
    const tables::Table& table;
    tables::Order order; // all rows, or an extract
    tables::Row current;

    bool isInCurrentVenue(const tables::Row& row) const
    {
        return database::venueKey(row) == database::venueKey(current);
    }

    // The worker's own readings, in the order of the screen.
    std::vector<tables::Row> newReadings(Venues venues) const
    {
        std::vector<tables::Row> readings;
        table.forEach(order, [&](const tables::Row& row) {
            if (!isCompanyRow(row) && (venues == Venues::All || isInCurrentVenue(row)))
                readings.push_back(row);
            return true;
        });
        return readings;
    }
};

} // namespace package
