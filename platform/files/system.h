// What this layer needs of the operating system; system_unix.cpp and system_windows.cpp answer it.
#pragma once

#include <QStringList>

#include <filesystem>
#include <system_error>
#include <vector>

class QDateTime;
class QFile;

namespace files {
enum class For;
}

namespace files::system {

// Where "C:\..." and its like lead; `below` is the clean path under the drive's root, with a separator at both ends. A
// drive that this computer does not have leads to a folder that does not exist, so that a write there fails instead of
// landing somewhere else.
QString onDrive(QChar letter, const QString& below);
QString shown(const QString& nativePath); // the way back
bool tellsLetterCase();                   // "a.txt" is not "A.TXT"

// The names under which "NOTEEDIT.EXE" or "KALDERIXU.DLL" may lie here; none for other files.
QStringList nativeNames(const QString& fileName);

bool isStartable(const QString& nativePath);         // a program that this system can run
void letComeToFront();                               // the other program that is asked next to show its window
bool processRuns(qint64 processId);                  // of any user on this computer
quint32 diskNumber();                                // the serial number of the disk that the system lies on
QString userName();                                  // as this computer knows who started the program
QStringList openShares();                            // of other computers, where no drive leads to them
void setChanged(QFile& file, const QDateTime& date); // of an open file, as far as the drive lets it
bool flushToDisk(int handle);                        // waits for the disk; false = the bytes did not get there
bool flushFolder(const QString& nativePath);         // the same for the names that were made, changed and removed in it

// Says who may use what was just made and lies, or will lie, at `nativePath`: in a folder that its group may write, the
// whole group. What takes the place of a file keeps that one's rights. A drive that refuses (a share, a memory stick)
// has rights of its own for all files, so that is no failure.
void settleRights(int handle, const QString& nativePath, For readers);
void settleRights(const QString& nativePath); // for everyone
bool makeFolder(const QString& nativePath);   // in one that is there, with these rights

// Windows refuses these while another program has the file open: a reader of the settings, or what looks for viruses in
// a file that has just arrived. So they wait for it, at most two seconds; other systems never refuse.
bool openToRead(QFile& file);

bool replaceFile(const QString& from, const QString& to, std::error_code* reason = nullptr); // in one step
bool remove(const QString& nativePath);                                         // a file, a link or an empty folder
bool moveToTrash(const QString& nativePath, std::error_code* reason = nullptr); // where the user can get it back

// Files and folders, within a disk. Never replaces one, also when others fill the folder at the same time: who comes
// too late learns std::errc::file_exists. A folder has to wait until nothing in it is open.
bool move(const QString& from, const QString& to, std::error_code* reason = nullptr, int patience = 2000);

// The full paths of all that lies in a folder, whatever its name; with an error, only of a part.
std::vector<std::filesystem::path> entriesOf(const QString& folder, std::error_code& error);

// What was in the way all that time: the file, or the first one in the folder, and the programs that have it open.
// Empty = nothing, or on a system that refuses nothing for this.
QString openElsewhere(const QString& nativePath);

} // namespace files::system
