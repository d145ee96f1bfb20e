#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "tools/reminder/autostart.h"

#include <QDir>
#include <QFileInfo>
#include <QStandardPaths>

#include <windows.h>

#include <shlobj.h>
#include <wrl/client.h>

namespace reminder {
namespace {

using Microsoft::WRL::ComPtr;

ComPtr<IShellLinkW> readShortcut() // empty = there is none
{
    ComPtr<IShellLinkW> link; // Qt has set COM up for the thread of the windows
    ComPtr<IPersistFile> file;
    const bool isRead = SUCCEEDED(CoCreateInstance(CLSID_ShellLink, nullptr, CLSCTX_INPROC_SERVER, IID_PPV_ARGS(&link)))
                        && SUCCEEDED(link.As(&file))
                        && SUCCEEDED(file->Load(autostartFile().toStdWString().c_str(), STGM_READ));
    return isRead ? link : nullptr;
}

} // namespace

QString autostartFile()
{
    return QStandardPaths::writableLocation(QStandardPaths::ApplicationsLocation) + u"/Startup/Reminder.lnk"_s;
}

QString autostartProgram()
{
    const auto link = readShortcut();
    PIDLIST_ABSOLUTE target = nullptr; // has the whole name; the shortcut's path may lack letters of other languages
    if (!link || link->GetIDList(&target) != S_OK)
        return {};
    wchar_t program[MAX_PATH] = {};
    SHGetPathFromIDListW(target, program);
    CoTaskMemFree(target);
    return QDir::fromNativeSeparators(QString::fromWCharArray(program));
}

QString autostartFolder()
{
    const auto link = readShortcut();
    wchar_t folder[MAX_PATH] = {};
    if (link)
        link->GetWorkingDirectory(folder, MAX_PATH);
    return QDir::fromNativeSeparators(QString::fromWCharArray(folder));
}

bool makeAutostart(const QString& program, const QString& dataFolder)
{
    const auto wide = [](const QString& path) { return QDir::toNativeSeparators(path).toStdWString(); };
    ComPtr<IShellLinkW> link;
    ComPtr<IPersistFile> file;
    return files::makeFolder(QFileInfo(autostartFile()).path())
           && SUCCEEDED(CoCreateInstance(CLSID_ShellLink, nullptr, CLSCTX_INPROC_SERVER, IID_PPV_ARGS(&link)))
           && SUCCEEDED(link->SetPath(wide(program).c_str())) && SUCCEEDED(link->SetArguments(L"?"))
           && SUCCEEDED(link->SetWorkingDirectory(wide(dataFolder).c_str())) && SUCCEEDED(link.As(&file))
           && SUCCEEDED(file->Save(wide(autostartFile()).c_str(), TRUE));
}

} // namespace reminder
