// Drives, program files and processes on Windows.
#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/files/windows_name.h"
#include "platform/text/literals.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QFileInfo>

#include <array>

#include <windows.h>

#include <cxxabi.h>
#include <io.h>
#include <restartmanager.h>

extern "C" NTSTATUS NTAPI RtlGetLastNtStatus(); // says more than GetLastError()

namespace files::system {
namespace {

// The runtime library clears a thread's variables away in the order in which it first met a destructor and a variable.
// Met the other way round, each destructor, such as that of Qt's regular expressions, finds memory that is gone.
[[gnu::constructor(101)]] void meetADestructorFirst()
{
    abi::__cxa_thread_atexit([](void*) {}, nullptr, nullptr);
}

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
bool whenFree(Attempt attempt, bool (*isWorthWaiting)(DWORD) = mayBeInUse, int patience = 2000)
{
    for (const QDeadlineTimer end(patience); !attempt();) {
        const DWORD why = GetLastError();
        if (!isWorthWaiting(why) || end.hasExpired()) {
            SetLastError(why);
            return false;
        }
        Sleep(10);
    }
    return true;
}

bool moveWhenFree(const QString& from, const QString& to, DWORD how, std::error_code* reason, int patience = 2000)
{
    const auto attempt = [&, source = windowsName(from), target = windowsName(to)] {
        // The long form of a name takes "COM1.jpg" for a file, but no program could open it again.
        if (isDeviceName(QFileInfo(to).fileName())) {
            SetLastError(ERROR_INVALID_NAME);
            return FALSE;
        }
        return MoveFileExW(source.c_str(), target.c_str(), how | MOVEFILE_WRITE_THROUGH);
    };
    const bool isMoved = whenFree(attempt, mayBeInUse, patience);
    if (!isMoved && reason)
        *reason = {int(GetLastError()), std::system_category()};
    return isMoved;
}

bool isOpenElsewhere(const QString& nativePath)
{
    const HANDLE alone = CreateFileW(windowsName(nativePath).c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING,
                                     FILE_FLAG_BACKUP_SEMANTICS, nullptr);
    if (alone != INVALID_HANDLE_VALUE)
        CloseHandle(alone);
    return alone == INVALID_HANDLE_VALUE && GetLastError() == ERROR_SHARING_VIOLATION;
}

// As the task manager calls them. Those of other computers are not known here.
QStringList programsWith(const QString& file)
{
    DWORD session = 0;
    WCHAR key[CCH_RM_SESSION_KEY + 1] = {};
    if (RmStartSession(&session, 0, key) != ERROR_SUCCESS)
        return {};
    const std::wstring name = QDir::toNativeSeparators(file).toStdWString();
    LPCWSTR names[] = {name.c_str()};
    std::array<RM_PROCESS_INFO, 8> programs = {};
    UINT found = 0, listed = UINT(programs.size());
    DWORD restart = 0;
    const bool isKnown = RmRegisterResources(session, 1, names, 0, nullptr, 0, nullptr) == ERROR_SUCCESS
                         && RmGetList(session, &found, &listed, programs.data(), &restart) == ERROR_SUCCESS;
    RmEndSession(session);
    QStringList result;
    for (UINT i = 0; isKnown && i < listed; ++i)
        result += QString::fromWCharArray(programs[i].strAppName);
    return result;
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

quint32 diskNumber()
{
    DWORD number = 0;
    GetVolumeInformationW(L"C:\\", nullptr, 0, &number, nullptr, nullptr, nullptr, 0);
    return number;
}

QString userName()
{
    return qEnvironmentVariable("USERNAME");
}

QStringList openShares()
{
    QStringList shares;
    HANDLE list = nullptr;
    if (WNetOpenEnumW(RESOURCE_CONNECTED, RESOURCETYPE_DISK, 0, nullptr, &list) != NO_ERROR)
        return shares;
    alignas(NETRESOURCEW) std::array<char, 16384> buffer;
    for (;;) {
        DWORD count = DWORD(-1), size = buffer.size(); // as many as it holds
        if (WNetEnumResourceW(list, &count, buffer.data(), &size) != NO_ERROR)
            break;
        const auto* resource = reinterpret_cast<const NETRESOURCEW*>(buffer.data());
        for (const auto* end = resource + count; resource != end; ++resource)
            if (!resource->lpLocalName && resource->lpRemoteName)
                shares += QDir::fromNativeSeparators(QString::fromWCharArray(resource->lpRemoteName));
    }
    WNetCloseEnum(list);
    return shares;
}

void setChanged(QFile& file, const QDateTime& date)
{
    file.setFileTime(date, QFileDevice::FileModificationTime);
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

bool makeFolder(const QString& nativePath)
{
    return QDir().mkdir(nativePath);
}

bool openWhenFree(const std::function<bool()>& attempt)
{
    return whenFree(attempt, isInUse);
}

bool openToRead(QFile& file)
{
    // While this handle is open nobody can lock Qt out.
    const std::wstring name = windowsName(file.fileName());
    HANDLE door = INVALID_HANDLE_VALUE;
    openWhenFree([&] {
        door = CreateFileW(name.c_str(), GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, nullptr,
                           OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
        return door != INVALID_HANDLE_VALUE;
    });
    const bool isOpen = file.open(QIODevice::ReadOnly);
    if (door != INVALID_HANDLE_VALUE)
        CloseHandle(door);
    return isOpen;
}

bool replaceFile(const QString& from, const QString& to, std::error_code* reason)
{
    return moveWhenFree(from, to, MOVEFILE_REPLACE_EXISTING, reason);
}

bool move(const QString& from, const QString& to, std::error_code* reason, int patience)
{
    return moveWhenFree(from, to, 0, reason, patience);
}

bool moveToTrash(const QString& nativePath, std::error_code* reason)
{
    if (reason)
        *reason = std::make_error_code(std::errc::operation_not_permitted);
    return whenFree([&] {
        const bool isMoved = QFile::moveToTrash(nativePath);
        if (!isMoved) // the bin itself does not say why
            SetLastError(isOpenElsewhere(nativePath) ? ERROR_SHARING_VIOLATION : ERROR_NOT_SUPPORTED);
        return isMoved;
    });
}

bool remove(const QString& nativePath)
{
    return whenFree([name = windowsName(nativePath)] {
        const DWORD about = GetFileAttributesW(name.c_str());
        const bool isFolder = about != INVALID_FILE_ATTRIBUTES && about & FILE_ATTRIBUTE_DIRECTORY;
        // Files out of an archive are often write-protected. That guards what they hold, not their names.
        if (about != INVALID_FILE_ATTRIBUTES && about & FILE_ATTRIBUTE_READONLY)
            SetFileAttributesW(name.c_str(), about & ~DWORD(FILE_ATTRIBUTE_READONLY));
        return isFolder ? RemoveDirectoryW(name.c_str()) : DeleteFileW(name.c_str());
    });
}

// The C++ library looks into another folder when the path is longer than 260 characters.
std::vector<std::filesystem::path> entriesOf(const QString& folder, std::error_code& error)
{
    const std::filesystem::path path = QFileInfo(folder).filesystemAbsoluteFilePath();
    std::vector<std::filesystem::path> entries;
    WIN32_FIND_DATAW found;
    const HANDLE search = FindFirstFileW((std::filesystem::path(windowsName(folder)) / L"*").c_str(), &found);
    if (search != INVALID_HANDLE_VALUE) {
        do
            if (const std::wstring name = found.cFileName; name != L"." && name != L"..")
                entries.push_back(path / name);
        while (FindNextFileW(search, &found));
    }
    if (const DWORD why = GetLastError(); why != ERROR_NO_MORE_FILES)
        error = {int(why), std::system_category()};
    if (search != INVALID_HANDLE_VALUE)
        FindClose(search);
    return entries;
}

QString openElsewhere(const QString& nativePath)
{
    QString open = isOpenElsewhere(nativePath) ? nativePath : QString();
    for (QDirIterator entries(nativePath, QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot,
                              QDirIterator::Subdirectories);
         open.isEmpty() && entries.hasNext();)
        if (const QString entry = entries.next(); isOpenElsewhere(entry))
            open = entry;
    const QStringList programs = open.isEmpty() ? QStringList() : programsWith(open);
    return programs.isEmpty() ? open : u"%1 (%2)"_s.arg(open, programs.join(u", "_s));
}

std::wstring windowsName(const QString& nativePath)
{
    QStringList names = QDir::cleanPath(QFileInfo(nativePath).absoluteFilePath()).split(u'/');
    // Elsewhere Windows takes "Bar d.o.o." for "Bar d.o.o": what really had the dot could never be opened again.
    for (QString& name : names)
        while (name.endsWith(u'.') || name.endsWith(u' '))
            name.chop(1);
    const QString path = names.join(u'\\');
    if (path.startsWith(u"\\\\"_s))
        return path.startsWith(u"\\\\?\\"_s) ? path.toStdWString() : (u"\\\\?\\UNC"_s + path.sliced(1)).toStdWString();
    return (u"\\\\?\\"_s + path).toStdWString();
}

} // namespace files::system
