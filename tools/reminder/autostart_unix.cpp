#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"
#include "tools/reminder/autostart.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QStandardPaths>

namespace reminder {
namespace {

const QString tryExec = u"\nTryExec="_s; // a desktop passes over an entry whose program is gone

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

QString autostartProgram()
{
    const QString entry = QString::fromUtf8(files::readWhole(autostartFile()).value_or(QByteArray()));
    return entry.section(tryExec, 1).section(u'\n', 0, 0).replace(uR"(\\)"_s, uR"(\)"_s);
}

bool makeAutostart(const QString& program, const QString& dataFolder)
{
    // Some desktops look for the first word of a command as a file before they read its "%%" as "%", and some ignore
    // "Path", so the command names the folder too.
    const QString entry =
        u"[Desktop Entry]\nType=Application\nName=Memorant\nExec=env %1 \"?\" %2\nPath=%3%4%5\n"_s.arg(
            asCommandWord(program), asCommandWord(dataFolder), asValue(dataFolder), tryExec, asValue(program));
    return files::makeFolder(QFileInfo(autostartFile()).path()) && files::writeWhole(autostartFile(), entry.toUtf8());
}

} // namespace reminder
