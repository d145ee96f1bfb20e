// Operations of this folder that nothing calls: the builders work on rows, and the control tables have fixed names.
#pragma once

#include "platform/tables/table.h"

namespace machine_tables {

// The layout of the control tables for a file of another name. The name must outlive a table that is opened with it.
tables::TableLayout VODEVAD_DBF(const char* file);

// Whole rows of the two layouts, as values that their caller owns.

// Blank texts, empty dates and zeros.
tables::Row VODEVAD__VARIJABLE_POLJA();
tables::Row ZUDUVEZE__VARIJABLE_POLJA();
void VODEVAD__POLJA_PRAZNI(tables::Row& row);
void ZUDUVEZE__POLJA_PRAZNI(tables::Row& row);

// From a row of a table into the values, and back. False = a number is too large for its field.
bool VODEVAD__VARIJABLE_PUNIIZ_POLJA(const tables::Row& row, tables::Row& values, std::vector<qint64>& sums);
bool ZUDUVEZE__VARIJABLE_PUNIIZ_POLJA(const tables::Row& row, tables::Row& values);
bool VODEVAD__POLJA_PUNIIZ_VARIJABLI(const tables::Row& values, tables::Row& row);
bool ZUDUVEZE__POLJA_PUNIIZ_VARIJABLI(const tables::Row& values, tables::Row& row);

// Sums, here and above: one for each column, in hundredths; 0 for those that are no numbers.
std::vector<qint64> VODEVAD__VARIJABLE_SUME_POLJA(const tables::Table& table);

} // namespace machine_tables
