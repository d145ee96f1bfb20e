// The one path layer: every file that the suite names is found through it.
#pragma once

#include <QString>

namespace files {

// The file of the system that a path of the suite means. "\" and "/" are alike, letter case does not matter, blanks
// at the end are dropped, "NAME.EXE" and "NAME.DLL" stand for the native program and library, "C:\..." for the
// user's own folder (~/SOLVAR, or what the environment variable SOLVAR_C names). A path without a root lies in
// the program folder, never in the process's current one. What is not there yet: where it would be made.
QString native(const QString& path);

// That file as the user knows it: "S:\FIRME" for the drive S and "\\SERVER\SHARE" for a share, also where the system
// itself writes them otherwise.
QString shown(const QString& nativePath);
QString withPathsShown(const QString& text); // with all paths in it; boxes do this with what they show

bool exists(const QString& path);     // a file or a folder; also the marker files of the program folder
bool makeFolder(const QString& path); // with all folders above it; true when it is there afterwards

namespace exact { // a path of the system, taken as it is
bool makeFolder(const QString& path, QString* reason = nullptr);
bool liesWithin(const QString& path, const QString& folder); // or is that folder; links are followed
} // namespace exact

// The program folder, without a separator at its end: that of the running program, or in tests what the
// environment variable VODEVAD_FOLDER names.
QString GDE_EXE();

// Makes a code or a name that was typed, read from a table or received into one part of a path. Ordinary codes stay
// as they are, blanks inside too; blanks at the end are dropped. What could lead elsewhere or is not allowed in a
// name is written as "~" and its hexadecimal number, so that different codes keep different names.
QString safeName(const QString& text);
QString readableName(QString heading);  // for a file that people see by its heading: "17/2026" becomes "17-2026"
bool isDeviceName(const QString& text); // "con", "lpt1.jpg": Windows has no such files

} // namespace files
