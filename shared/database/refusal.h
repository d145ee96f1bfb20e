// Why a table could not be opened or written, as a box.
#pragma once

#include "platform/tables/result.h"

#include <QString>

namespace database {

// False when it was not done; the user then knows why. `table` is named when somebody else holds it.
bool told(const tables::Result& result, const QString& table = {});

} // namespace database
