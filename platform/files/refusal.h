// Why the system refused something, in words for a box.
#pragma once

#include <QString>

namespace files {

// `path` is what could not be renamed, replaced or removed: when another program has it open, or something in it, that
// is named. Without an error the last one of the system counts.
QString refusal(const QString& path, int systemError = -1);

// For whoever knows only that a file was not written: lines to add to its name, as far as one can still see why.
QString whatKeepsFromWriting(const QString& path);

} // namespace files
