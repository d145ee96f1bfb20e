// The boxes around a step of an account, until it is stored or the user gives it up.
#pragma once

#include "platform/tables/result.h"

#include <functional>

namespace accounts {

enum class Ending {
    Stored,
    GivenUp, // by the user
    Lost,    // somebody else has changed or deleted the reading
    Open     // the question was closed without an answer
};

// `step` is called until it is stored, as long as the user wants to try again.
Ending storeOrAsk(const QString& machine, const std::function<tables::Result()>& step);

// The box of Lost.
void tellOfChange(const QString& machine);

} // namespace accounts
