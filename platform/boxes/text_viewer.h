// The viewer for text files: reading, searching, printing.
#pragma once

#include <QString>

namespace boxes {

void showTextFile(const QString& file);

} // namespace boxes
