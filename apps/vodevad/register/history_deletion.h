// The whole history of a firm and year: emptied, and counted for one machine.
#pragma once

#include "platform/tables/result.h"

#include <QDate>
#include <QString>

namespace register_list {

// Empties the history tables, and every machine counts as never transferred. All of it or nothing; needs the tables
// alone.
tables::Result deleteHistory(const QString& folder);

// The rows of a machine, all and those of one period, in its account and in the history, side by side.
tables::Result countHistory(const QString& folder, const QString& code, QDate date, QString& text);

} // namespace register_list
