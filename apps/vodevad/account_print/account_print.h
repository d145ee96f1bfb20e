// The three prints of an open account. Each returns when its previews are closed.
#pragma once

#include "apps/vodevad/account_print/print_data.h"

namespace account_print {

void STAMPAJ1(const OpenAccount& account); // all items
bool STAMPAJ2(const OpenAccount& account); // asks for two dates; false = cancelled
bool STAMPAJ4(const OpenAccount& account); // asks for a billing month; false = cancelled

} // namespace account_print
