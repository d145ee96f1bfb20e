#include "platform/files/paths.h"
#include "platform/programs/desktop.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QFileInfo>
#include <QProcess>

#include <windows.h>

#include <shellapi.h>

namespace programs {

Outcome openOnDesktop(const QString& target, std::chrono::milliseconds)
{
    // Other programs rarely know the form of a name that may be longer.
    const bool isFile = QFileInfo::exists(target);
    if (isFile && target.size() >= MAX_PATH)
        return {.reason = u"Putanja je duža od 259 znakova: drugi programi je ne otvaraju; "
                          "The path has more than 259 characters: other programs do not open it"_s};
    const std::wstring name = (isFile ? QDir::toNativeSeparators(target) : target).toStdWString();
    const std::wstring folder = QDir::toNativeSeparators(files::GDE_EXE()).toStdWString();
    const HINSTANCE answer = ShellExecuteW(nullptr, nullptr, name.c_str(), nullptr, folder.c_str(), SW_SHOWNORMAL);
    switch (const auto code = qint64(answer)) {
    case SE_ERR_NOASSOC:
    case SE_ERR_ASSOCINCOMPLETE: return {.reason = nothingOpensIt.toString()};
    default: return code > 32 ? Outcome{.started = true} : Outcome{.reason = qt_error_string(int(GetLastError()))};
    }
}

void askToClose(QProcess& program)
{
    program.terminate(); // which closes all its windows
}

} // namespace programs
