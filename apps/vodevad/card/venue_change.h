// Moving a machine to another venue, and with it to the company that runs it.
#pragma once

#include "platform/windows/value.h"

#include <optional>

namespace card {

struct Venue {
    QString code, name, city, address;
    QString companyNumber, companyName;
};

// `pick` lets the user choose, starting from the venue with the given code. A machine that belongs to a company is moved
// only after a warning and with the operator code.
void CODE___OBJECTS(windows::RowEditor& machine, const std::function<std::optional<Venue>(const QString& code)>& pick);

} // namespace card
