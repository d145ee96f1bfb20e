// The columns of the account: one row for each reading.
#pragma once

#include "platform/windows/browse.h"

namespace account_window {

struct AccountContext {
    qint64 odnos = 1; // ratio of the mechanical to the electronic counters
};

extern const std::span<const windows::Column<AccountContext>> accountColumns;

} // namespace account_window
