// Drives, program files and processes on Windows.
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/files/windows_name.h"
#include "platform/text/literals.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <windows.h>

#include <io.h>

extern "C" NTSTATUS NTAPI RtlGetLastNtStatus(); // says more than GetLastError()

namespace files::system {
namespace {

bool isInUse(DWORD error)
{
    constexpr NTSTATUS goesJustNow = NTSTATUS(0xC0000056);
    return error == ERROR_SHARING_VIOLATION || (error == ERROR_ACCESS_DENIED && RtlGetLastNtStatus() == goesJustNow);
}

// That a file is open denies access to its name as a lack of rights does.
bool mayBeInUse(DWORD error)
{
    return error == ERROR_SHARING_VIOLATION || error == ERROR_ACCESS_DENIED;
}

template <class Attempt>
bool whenFree(Attempt attempt, bool (*isWorthWaiting)(DWORD) = mayBeInUse)
{
    for (const QDeadlineTimer patience(2000); !attempt();) {
        const DWORD why = GetLastError();
        if (!isWorthWaiting(why) || patience.hasExpired()) {
            SetLastError(why);
            return false;
        }
        Sleep(10);
    }
    return true;
}

} // namespace

QString onDrive(QChar letter, const QString& below)
{
    const QString path = QString(letter) + ':' + below;
    const QString chosen = qEnvironmentVariable("SOLVAR_C");
    if (chosen.isEmpty() || letter.toUpper() != u'C')
        return path;
    // The drive also holds what Windows itself names by it: the user's files, the temporary ones and the programs.
    const QString folder = QDir(chosen).absolutePath();
    for (const QString& place : {folder, QDir::homePath(), QDir::tempPath(), GDE_EXE()})
        if (path.startsWith(place + '/', Qt::CaseInsensitive))
            return path;
    exact::makeFolder(folder);
    return folder + below;
}

QString shown(const QString& nativePath)
{
    return QDir::toNativeSeparators(nativePath);
}

bool tellsLetterCase()
{
    return false;
}

QStringList nativeNames(const QString&)
{
    return {};
}

bool isStartable(const QString& nativePath)
{
    const QFileInfo info(nativePath);
    return info.isFile() && info.isExecutable();
}

void letComeToFront()
{
    AllowSetForegroundWindow(ASFW_ANY); // else Windows only lets its button blink
}

bool processRuns(qint64 processId)
{
    const HANDLE process = OpenProcess(PROCESS_QUERY_LIMITED_INFORMATION, FALSE, DWORD(processId));
    if (!process)
        return GetLastError() == ERROR_ACCESS_DENIED;
    DWORD exitCode = 0;
    const bool runs = !GetExitCodeProcess(process, &exitCode) || exitCode == STILL_ACTIVE;
    CloseHandle(process);
    return runs;
}

QString userName()
{
    return qEnvironmentVariable("USERNAME");
}

bool flushToDisk(int handle)
{
    return _commit(handle) == 0;
}

bool flushFolder(const QString&)
{
    return true; // there is no call for it
}

// Files take on the rights of their folder.
void settleRights(int, const QString&, For) {}
void settleRights(const QString&) {}

bool openToRead(QFile& file)
{
    // While this handle is open nobody can lock Qt out.
    const std::wstring name = windowsName(file.fileName());
    HANDLE door = INVALID_HANDLE_VALUE;
    whenFree(
        [&] {
            door = CreateFileW(name.c_str(), GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE,
                               nullptr, OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
            return door != INVALID_HANDLE_VALUE;
        },
        isInUse);
    const bool isOpen = file.open(QIODevice::ReadOnly);
    if (door != INVALID_HANDLE_VALUE)
        CloseHandle(door);
    return isOpen;
}

bool replaceFile(const QString& from, const QString& to, std::error_code* reason)
{
    const bool isMoved = whenFree([source = windowsName(from), target = windowsName(to)] {
        return MoveFileExW(source.c_str(), target.c_str(), MOVEFILE_REPLACE_EXISTING | MOVEFILE_WRITE_THROUGH);
    });
    if (!isMoved && reason)
        *reason = {int(GetLastError()), std::system_category()};
    return isMoved;
}

bool moveFile(const QString& from, const QString& to, QString* reason)
{
    const bool isMoved = whenFree([source = windowsName(from), target = windowsName(to)] {
        return MoveFileExW(source.c_str(), target.c_str(), MOVEFILE_WRITE_THROUGH);
    });
    if (!isMoved && reason)
        *reason = qt_error_string();
    return isMoved;
}

bool removeFile(const QString& nativePath)
{
    return whenFree([name = windowsName(nativePath)] { return DeleteFileW(name.c_str()); });
}

std::wstring windowsName(const QString& nativePath)
{
    const QString path = QDir::toNativeSeparators(QDir::cleanPath(QFileInfo(nativePath).absoluteFilePath()));
    if (path.startsWith(u"\\\\"_s))
        return path.startsWith(u"\\\\?\\"_s) ? path.toStdWString() : (u"\\\\?\\UNC"_s + path.sliced(1)).toStdWString();
    return (u"\\\\?\\"_s + path).toStdWString();
}

} // namespace files::system
