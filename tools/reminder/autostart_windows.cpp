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

QString autostartFile()
{
    return QStandardPaths::writableLocation(QStandardPaths::ApplicationsLocation) + u"/Startup/Reminder.lnk"_s;
}

QString autostartProgram()
{
    return QFileInfo(autostartFile()).symLinkTarget(); // of the shortcut
}

QString autostartFolder()
{
    Microsoft::WRL::ComPtr<IShellLinkW> link;
    Microsoft::WRL::ComPtr<IPersistFile> file;
    wchar_t folder[MAX_PATH] = {};
    const bool isRead = SUCCEEDED(CoCreateInstance(CLSID_ShellLink, nullptr, CLSCTX_INPROC_SERVER, IID_PPV_ARGS(&link)))
                        && SUCCEEDED(link.As(&file))
                        && SUCCEEDED(file->Load(autostartFile().toStdWString().c_str(), STGM_READ))
                        && SUCCEEDED(link->GetWorkingDirectory(folder, MAX_PATH));
    return isRead ? QDir::fromNativeSeparators(QString::fromWCharArray(folder)) : QString();
}

bool makeAutostart(const QString& program, const QString& dataFolder)
{
    const auto wide = [](const QString& path) { return QDir::toNativeSeparators(path).toStdWString(); };
    Microsoft::WRL::ComPtr<IShellLinkW> link; // Qt has set COM up for the thread of the windows
    Microsoft::WRL::ComPtr<IPersistFile> file;
    return files::makeFolder(QFileInfo(autostartFile()).path())
           && SUCCEEDED(CoCreateInstance(CLSID_ShellLink, nullptr, CLSCTX_INPROC_SERVER, IID_PPV_ARGS(&link)))
           && SUCCEEDED(link->SetPath(wide(program).c_str())) && SUCCEEDED(link->SetArguments(L"?"))
           && SUCCEEDED(link->SetWorkingDirectory(wide(dataFolder).c_str())) && SUCCEEDED(link.As(&file))
           && SUCCEEDED(file->Save(wide(autostartFile()).c_str(), TRUE));
}

} // namespace reminder
