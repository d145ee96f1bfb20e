// Creating the tables of a firm/year folder and rebuilding their indexes.
#pragma once

#include "platform/tables/maintenance.h"
#include "shared/database/layouts.h"

#include <QString>
#include <QStringList>

namespace database {

// Makes every missing table and index of the folder; what is there is never touched. Runs at every start and before
// the register opens.
tables::Result XX__INIT(const QString& folder);

// A row that was cancelled: its code is exactly "*****" or blank.
bool isDeadRow(const tables::Row& row);

// Removes dead rows, packs and builds all indexes of one table, as a user asks for it. Needs the table alone.
tables::Result rebuild(const QString& folder, const DatabaseTable& table);

// The same for all twelve tables, one after the other. `refused` is called for each that could not be rebuilt; the
// others are rebuilt all the same. Returns the files that were skipped.
QStringList rebuildAll(const QString& folder,
                       const std::function<void(const DatabaseTable&, const tables::Result&)>& refused = {});

} // namespace database
