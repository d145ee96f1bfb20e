#include "tools/desk/folders.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QFileInfo>
#include <QRegularExpression>

namespace desk {

QString expandVariables(const QString& text)
{
    static const QRegularExpression variable(u"%([^%=\\s]+)%"_s);
    QString expanded;
    qsizetype done = 0;
    for (const QRegularExpressionMatch& match : variable.globalMatch(text)) {
        expanded += text.sliced(done, match.capturedStart() - done)
                    + qEnvironmentVariable(match.captured(1).toLocal8Bit().constData(), match.captured());
        done = match.capturedEnd();
    }
    return expanded + text.sliced(done);
}

QString fullPath(const QString& path, const QString& folder)
{
    if (path.isEmpty())
        return {};
    const bool hasRoot = path.startsWith(u'/') || path.startsWith(u'\\') || path.indexOf(u':') == 1;
    return files::native(hasRoot ? path : folder + u'/' + path);
}

QString namedFolder(const QString& argument, const QString& currentFolder)
{
    const QString path = fullPath(argument, currentFolder);
    return QFileInfo(path).isDir() ? path : QString();
}

} // namespace desk
