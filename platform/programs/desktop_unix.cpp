#include "platform/files/paths.h"
#include "platform/programs/desktop.h"
#include "platform/text/literals.h"

#include <QProcess>
#include <QStandardPaths>

#include <unistd.h>

namespace programs {

// The opener ends at once where it finds no program; else it may stay for as long as the program that it found.
Outcome openOnDesktop(const QString& target, std::chrono::milliseconds patience)
{
    const QString opener = QStandardPaths::findExecutable(u"xdg-open"_s);
    if (opener.isEmpty())
        return {.reason = u"File not found: xdg-open"_s};
    auto process = std::make_unique<QProcess>();
    process->setWorkingDirectory(files::GDE_EXE());
    process->setStandardInputFile(QProcess::nullDevice());
    process->setProcessChannelMode(QProcess::ForwardedChannels);
    process->setChildProcessModifier([] { ::setsid(); }); // closing our terminal does not end it
    process->start(opener, {target});
    if (!process->waitForStarted())
        return {.reason = process->errorString()};
    if (!process->waitForFinished(int(patience.count())))
        letRunOn(std::move(process));
    else if (process->exitCode() != 0)
        return {.reason = nothingOpensIt.toString()};
    return {.started = true};
}

void askToClose(QProcess&)
{
    // There is only the signal. At the end of a session each program gets it anyway, and many would lose their text.
}

} // namespace programs
