#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"
#include "tools/reminder/autostart.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QStandardPaths>

namespace reminder {
namespace {

// Some desktops look for the first word of a command as a file before they read its "%%" as "%".
const QString starter = u"env "_s;

QString asValue(QString text)
{
    return text.replace(u'\\', uR"(\\)"_s).replace(u'\n', uR"(\n)"_s);
}

QString asCommandWord(QString word)
{
    return asValue(u'"' + word.replace(QRegularExpression(uR"((["`$\\]))"_s), uR"(\\1)"_s).replace(u'%', u"%%"_s)
                   + u'"');
}

QString readValue(const QString& key)
{
    const QString entry = QString::fromUtf8(files::readWhole(autostartFile()).value_or(QByteArray()));
    return entry.section(u'\n' + key + u'=', 1).section(u'\n', 0, 0).replace(uR"(\\)"_s, uR"(\)"_s);
}

} // namespace

QString autostartFile()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + u"/autostart/Reminder.desktop"_s;
}

QString autostartProgram()
{
    const QString command = readValue(u"Exec"_s).mid(starter.size());
    const bool isQuoted = command.startsWith(u'"');
    QString program;
    for (qsizetype i = isQuoted; i < command.size() && command[i] != (isQuoted ? u'"' : u' '); ++i) {
        if (command[i] == u'\\' || command[i] == u'%') // the next character is the one meant
            ++i;
        program += command.mid(i, 1);
    }
    return program;
}

QString autostartFolder()
{
    return readValue(u"Path"_s);
}

bool makeAutostart(const QString& program, const QString& dataFolder)
{
    // Some desktops ignore "Path", so the command names the folder too.
    const QString entry = u"[Desktop Entry]\nType=Application\nName=Memorant\nExec=%1 \"?\" %2\nPath=%3\n"_s.arg(
        starter + asCommandWord(program), asCommandWord(dataFolder), asValue(dataFolder));
    return files::makeFolder(QFileInfo(autostartFile()).path()) && files::writeWhole(autostartFile(), entry.toUtf8());
}

} // namespace reminder
