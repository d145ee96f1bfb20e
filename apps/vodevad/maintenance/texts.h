// The instructions that stand before the operations on the whole database.
#pragma once

#include <QStringView>

namespace maintenance {

extern const QStringView structureWarning;         // lines parted by ";"
extern const QStringView companyNumberCheckText;   // lines parted by line feeds
extern const QStringView companyNumberRepairText;

} // namespace maintenance
