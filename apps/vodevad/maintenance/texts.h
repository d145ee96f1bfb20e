// The instructions that stand before the operations on the whole database.
#pragma once

#include <QString>

namespace maintenance {

// Captions of the operations that the instructions name.
inline constexpr QStringView monthFill = u"5. Upis meseca u stavke na računu";
inline constexpr QStringView companyRenumbering = u"3.2. Upis novih internih ID brojeva firmi";

extern const QStringView structureWarning; // lines parted by ";"
QString companyNumberCheckText();          // lines parted by line feeds
QString companyNumberRepairText();

} // namespace maintenance
