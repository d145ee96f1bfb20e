// Help texts of several lines, as they stand in the data files beside the screens.
#pragma once

#include <QString>

namespace help {

// Shows the text in the long-text box and returns when it is closed. The text also stands in TXT\t.txt of the program
// folder afterwards, for those who print it or send it on.
void show(QStringView text, const QString& title);

} // namespace help
