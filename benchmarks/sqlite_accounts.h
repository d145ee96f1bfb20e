// The sums of the accounts as SQLite makes them, to measure ours beside.
#pragma once

#include <QString>

// Copies the account table of the folder, and gives the milliseconds of the quickest way to sum the items that meet the
// condition by machine. Their profits must add up to `profit`.
double timeInSqlite(const QString& folder, qint64 profit, const QByteArray& condition = "1");
