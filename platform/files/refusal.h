// Why the system refused something, in words for a box.
#pragma once

#include <QString>

namespace files {

// `path` is what could not be renamed, replaced or removed: when another program has it open, or something in it, that
// is named. Without an error the last one of the system counts.
QString refusal(const QString& path, int systemError = -1);

} // namespace files
