// For work on tables in memory, which nobody else holds: a refusal there is no answer for the user but an error.
#pragma once

#include "platform/tables/result.h"

namespace tables {

inline void mustWork(const Result& result)
{
    if (!result)
        throw std::runtime_error("work table: " + result.detail().toStdString());
}

} // namespace tables
