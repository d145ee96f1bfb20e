// The box for an error that nobody expected.
#pragma once

#include <exception>

namespace boxes {

void showFailure(const std::exception_ptr& failure);

} // namespace boxes
