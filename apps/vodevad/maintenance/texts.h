// The instructions that stand before the operations on the whole database.
#pragma once

#include <QString>

namespace maintenance {

extern const QStringView structureWarning; // lines parted by ";"
QString companyNumberCheckText();          // lines parted by line feeds
QString companyNumberRepairText();

} // namespace maintenance
