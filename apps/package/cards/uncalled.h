// Operations of this folder that nothing calls.
#pragma once

#include "platform/tables/table.h"

namespace package {

struct OpenServiceBook {
    tables::Table lines; // held exclusively; its result() says why it is not open
    tables::Order order; // by machine and day
};
OpenServiceBook START_DBF_NTX_SIFARNIKA();

} // namespace package
