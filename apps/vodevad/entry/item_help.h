// What F1 shows about the reading that is being typed.
#pragma once

#include "platform/tables/row.h"

#include <optional>

namespace entry {

struct ItemHelp {
    QString title, text;
    std::optional<int> icon = {};
    QString colour;
};

// A reading that went to the history cannot be changed, and the help says why. `machine` is its row in the register.
ItemHelp HELP_ZA_UPIS_U_STAVKU(const tables::Row& item, const tables::Row& machine);

} // namespace entry
