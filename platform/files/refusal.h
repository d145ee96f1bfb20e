// Why the system refused something, in words for a box.
#pragma once

#include <QString>

namespace files {

// `path` is what could not be opened, renamed, replaced or removed: when another program has it open, or something in
// it, that is named. `why` are the system's own words, by default those of its last error.
QString refusal(const QString& path, const QString& why = qt_error_string());

// For whoever knows only that a file was not written: lines to add to its name, as far as one can still see why.
QString whatKeepsFromWriting(const QString& path);

} // namespace files
