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

QString autostartProgram()
{
    const QString entry = QString::fromUtf8(files::readWhole(autostartFile()).value_or(QByteArray()));
    const QString command = entry.section(u"\nExec="_s, 1).section(u'\n', 0, 0).replace(uR"(\\)"_s, uR"(\)"_s);
    const bool isQuoted = command.startsWith(u'"');
    QString program;
    for (qsizetype i = isQuoted; i < command.size() && command[i] != (isQuoted ? u'"' : u' '); ++i) {
        if (command[i] == u'\\' || command[i] == u'%') // the next character is the one meant
            ++i;
        program += command.mid(i, 1);
    }
    return program;
}

bool makeAutostart(const QString& program, const QString& dataFolder)
{
    // Some desktops ignore "Path", so the command names the folder too.
    const QString entry = u"[Desktop Entry]\nType=Application\nName=Memorant\nExec=%1 \"?\" %2\nPath=%3\n"_s.arg(
        asCommandWord(program), asCommandWord(dataFolder), asValue(dataFolder));
    return files::makeFolder(QFileInfo(autostartFile()).path()) && files::writeWhole(autostartFile(), entry.toUtf8());
}

} // namespace reminder
