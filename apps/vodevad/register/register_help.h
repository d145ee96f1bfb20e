// The texts of the register list: its help, and what a transfer into history does.
#pragma once

#include <QString>

namespace register_list {

void VIDI_HELP(bool history);

QString transferExplanation(); // lines parted by ";"

} // namespace register_list
