// The twelve tables of a firm/year folder as data: everything that creates, indexes, checks, converts or copies a table
// reads them here.
#pragma once

#include "platform/tables/layout.h"

#include <QStringView>

#include <array>

namespace database {

using tables::TableLayout;

// A machine that leaves service is copied, with all its rows, into history tables of the same layout.
enum class Records { Live, History };

extern const TableLayout APS, APSI;    // machine register
extern const TableLayout APC, APCI;    // counter cards
extern const TableLayout APR, APRI;    // stock cards
extern const TableLayout APX, APXI;    // service books
extern const TableLayout APT, APTI;    // account items
extern const TableLayout APFIR, APOBJ; // companies, venues

const TableLayout& machineTable(Records records);
const TableLayout& counterTable(Records records);
const TableLayout& stockTable(Records records);
const TableLayout& serviceTable(Records records);
const TableLayout& itemTable(Records records);

// Keys of the orders that screens ask for.
inline constexpr const char* byCode = "ROBS_";
inline constexpr const char* byName = "ROBN_";
inline constexpr const char* byCodeAndReading = "ROBS_+DTOS(DAT1_)";
inline constexpr const char* byCodeAndService = "ROBS_+DTOS(DAT0_)";
inline constexpr const char* byCompanyNumber = "FMBR_";

struct DatabaseTable {
    const TableLayout& layout;
    QStringView busyText; // of the box that says that the table is held elsewhere
    QStringView busyTitle;
    bool hasDeadRows; // rows with the code "*****" or none leave the table when a user asks for maintenance
};
extern const std::array<DatabaseTable, 12> databaseTables; // in the order in which indexes are rebuilt

} // namespace database
