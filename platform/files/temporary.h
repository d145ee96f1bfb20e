// Names for files that live no longer than the program.
#pragma once

#include <QString>

namespace files {

// A new unused name at every call, in a temporary folder of this process alone. The tag is the beginning of the
// file's name. The caller makes the file; the folder is there and goes when the program ends.
QString GDETMP(const QString& tag = {}, const QString& extension = {});

// For a text that people see by its heading, as far as a file name holds it. The same heading gives the same name.
QString CTXT(const QString& heading);

// An unused name for the new content of a file until it takes its place, in the same folder. What programs of this
// computer left there under such names when they were killed goes. The path is one of the system.
QString unfinishedFile(const QString& path, const QString& extension = {});

// Empties the folder of this process, and removes what processes of this computer left that are no longer running.
// This also happens by itself at the first name and at the program's end.
void TMP_ISPRAZNI();

} // namespace files
