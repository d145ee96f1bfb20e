#pragma once

#include <QDate>
#include <QString>

namespace tables {

// The day of a table's last change, by the clock of who made it. It stands in the file itself, so a copy and a table
// that was sent keep it. Null for what is no table.
QDate dayOfChange(const QString& file);

} // namespace tables
