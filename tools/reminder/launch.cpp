#include "tools/reminder/launch.h"

#include "platform/files/paths.h"
#include "platform/programs/starter.h"
#include "tools/desk/sounds.h"

#include <QProcess>

namespace reminder {
namespace {

// A bare name that the data folder does not hold may be a web address, or a program that the system knows.
QString located(const QString& name, const QString& dataFolder)
{
    const QString expanded = desk::expandVariables(name);
    const QString path = desk::fullPath(expanded, dataFolder);
    return expanded.contains(u'\\') || files::exists(path) ? path : expanded;
}

bool startOrOpen(const QString& target, const QStringList& parameters, const QString& dataFolder)
{
    // On a shared drive every file counts as a program, so a failed start is tried as a document.
    return programs::start(target, parameters, dataFolder) || programs::DC_SPAWNURL(target);
}

} // namespace

void launch(const QString& launchText, const Settings& settings, const QString& dataFolder)
{
    const QString keyword = launchText.section(u' ', 0, 0).toLower();
    const QString argument = launchText.section(u' ', 1).trimmed();
    if (keyword.isEmpty())
        return;
    bool isStarted = false;
    if (keyword == u"open")
        isStarted = startOrOpen(argument.contains(u':') ? argument : located(argument, dataFolder), {}, dataFolder);
    else if (settings.Launch.contains(keyword))
        isStarted = startOrOpen(located(settings.Launch[keyword], dataFolder),
                                QProcess::splitCommand(desk::expandVariables(argument)), dataFolder);
    if (!isStarted)
        desk::play(desk::Sound::Beep);
}

} // namespace reminder
