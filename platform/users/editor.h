// The window in which an administrator adds, changes and removes users and sets the operator codes.
#pragma once

#include "platform/users/access.h"

namespace users {

void editUsers(Store& store); // returns when it has been closed

} // namespace users
