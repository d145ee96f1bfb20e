// Whole rows of the two layouts as values that their caller owns. Nothing calls these: the builders work on rows.
#pragma once

#include "platform/tables/table.h"

namespace machine_tables {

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
