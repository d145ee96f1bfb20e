// Stations of two systems in one folder: where WINDOWS_BUILD names a build for Windows, one of them comes from there.
#pragma once

#include "platform/text/literals.h"

#include <QFileInfo>
#include <QProcess>

namespace stations {

// As process.start(), with the guest's program of the same name.
inline void startGuest(QProcess& process, const QString& program, const QStringList& arguments)
{
    const QString build = qEnvironmentVariable("WINDOWS_BUILD");
    if (build.isEmpty())
        return process.start(program, arguments);
    const QString guest = u"%1/testing/%2.exe"_s.arg(build, QFileInfo(program).fileName());
    process.start(build + u"/wine.sh"_s, QStringList(guest) + arguments);
}

} // namespace stations
