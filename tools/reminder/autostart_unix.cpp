#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"
#include "tools/reminder/autostart.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QStandardPaths>

namespace reminder {
namespace {

QString asValue(QString text)
{
    return text.replace(u'\\', uR"(\\)"_s).replace(u'\n', uR"(\n)"_s);
}

QString asCommandWord(QString word)
{
    return asValue(u'"' + word.replace(QRegularExpression(uR"((["`$\\]))"_s), uR"(\\1)"_s).replace(u'%', u"%%"_s)
                   + u'"');
}

} // namespace

QString autostartFile()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + u"/autostart/Reminder.desktop"_s;
}

bool startsAtLogin()
{
    return QFileInfo::exists(autostartFile());
}

bool makeAutostart(const QString& program, const QString& dataFolder)
{
    // Some desktops look for the first word of a command as a file before they read its "%%" as "%", and some ignore
    // "Path", so the command names the folder too. All pass over an entry whose "TryExec" is gone.
    const QString entry =
        u"[Desktop Entry]\nType=Application\nName=Memorant\nExec=env %1 \"?\" %2\nPath=%3\nTryExec=%4\n"_s.arg(
            asCommandWord(program), asCommandWord(dataFolder), asValue(dataFolder), asValue(program));
    return files::makeFolder(QFileInfo(autostartFile()).path()) && files::writeWhole(autostartFile(), entry.toUtf8());
}

} // namespace reminder
