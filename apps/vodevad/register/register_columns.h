// The columns of the machine register and the colours of its rows.
#pragma once

#include "apps/vodevad/register/column_settings.h"
#include "platform/windows/browse.h"
#include "shared/database/layouts.h"

#include <span>

namespace register_list {

struct RegisterContext {
    database::Records records = database::Records::Live;
    ColumnSettings columns = {};
};

extern const std::span<const windows::Column<RegisterContext>> registerColumns;

windows::Colours BOJA_ZNAKA_HISTORY(const tables::Row& machine);

} // namespace register_list
