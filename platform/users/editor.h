// The window in which an administrator adds, changes and removes users and sets the operator codes.
#pragma once

#include "platform/users/access.h"

namespace users {

// Both return when it has been closed. The first asks who is there; false = he may not, or did not say.
bool editAsAdministrator(Store& store);
void editUsers(Store& store);

} // namespace users
