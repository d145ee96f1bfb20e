// Makes the tables with one row for each machine that has account items in a period, in the order of the codes. Other
// stations go on working meanwhile. Where a table cannot be made a box says so, and the old one stays.
#pragma once

#include "shared/machine_tables/layouts.h"
#include "shared/settings/period.h"

namespace machine_tables {

QString tablesFolder(); // DBF in the program folder

// Says which machines, and which of their fields, show 0 for a number that is too large; nothing when there are none.
void reportTooLarge(const QStringList& places);

// What the box names when somebody else holds one of the four tables that are read.
struct BusyTitles {
    QStringView items, counterCards, stockCards, machines;
};

struct TotalsTable {
    const tables::TableLayout& layout; // one of VODEVAD_ and UNITS_
    BusyTitles busy;
    bool datesOfWholeAccount = false; // DAT2_ and DAT3_ also from the items outside the period
};

// The table is labelled with settings::tableText() of the period: see tables::labelOf().
bool makeTotalsTable(const QString& dataFolder, const settings::Period& period, const TotalsTable& table);

// The tables serve all firms, so the one that lies there may be of another firm or year, where a code means another
// machine. False also for a table that does not say where it comes from.
bool isMadeFrom(const QString& dataFolder, const tables::TableLayout& layout);

// The collector list, ZUDUVEZE in tablesFolder().
bool RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(const QString& dataFolder, const settings::Period& period = {});

} // namespace machine_tables
