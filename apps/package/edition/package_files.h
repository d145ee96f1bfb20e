// The folders and tables through which the office and its workers exchange their work. Paths are in the notation of the
// suite: files::native() gives the file of the system.
#pragma once

#include "platform/tables/table.h"

#include <QString>

namespace package {

QString packageFolder(); // RODUZUVE in the program folder
QString archiveFolder(); // below it: a copy of every package that was received

// The FTP programs send and fetch here. All programs of the computer share it: see lockTransferFolder().
inline constexpr QStringView transferFolder = u"C:\\RODUZUVE";

// With the fields of ZUDUVEZE; no table here has an index file.
extern const tables::TableLayout SOLVAR;   // package folder: the company package, at a worker's his work package
extern const tables::TableLayout SOLVAR_I; // package folder: the new readings, as they are sent
// With the fields of APX.
extern const tables::TableLayout SOLSER;   // package folder: the worker's service book
extern const tables::TableLayout SOLSER_I; // package folder: its lines, as they are sent

QString inPackageFolder(const tables::TableLayout& table);
QString inPackageFolder(QStringView file);
QString inTransferFolder(const tables::TableLayout& table);
QString inTransferFolder(QStringView file);

// ZNAK_ of a machine's company row, which nobody changes: its last reading that the office knows, or has been sent by
// the worker. Every other row is a new reading.
inline constexpr QStringView companyMark = u"+";
inline constexpr QStringView sentMark = u"s";
bool isCompanyRow(const tables::Row& row);

// Ok when the table is open and has exactly the fields of the layout. Else why not: its own refusal, or Damaged.
tables::Result checkLayout(const tables::Table& table, const tables::TableLayout& layout);

} // namespace package
