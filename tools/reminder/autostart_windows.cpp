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

using Microsoft::WRL::ComPtr;

QString autostartFile()
{
    return QStandardPaths::writableLocation(QStandardPaths::ApplicationsLocation) + u"/Startup/Reminder.lnk"_s;
}

bool startsAtLogin()
{
    // Qt would look for the program behind the shortcut, which is gone when the folder was moved.
    return GetFileAttributesW(autostartFile().toStdWString().c_str()) != INVALID_FILE_ATTRIBUTES;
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
