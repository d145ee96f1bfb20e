// Drives, program files and processes on Windows.
#include "platform/files/system.h"
#include "platform/text/literals.h"

#include <QFileInfo>

#include <windows.h>

#include <io.h>

namespace files::system {

QString driveFolder(QChar letter)
{
    return QString(letter) + u":/"_s;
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

QStringList desktopOpener()
{
    return {u"rundll32.exe"_s, u"url.dll,FileProtocolHandler"_s};
}

void letOutliveUs(QProcess&) {} // every program does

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

} // namespace files::system
