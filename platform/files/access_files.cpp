#include "platform/files/access_files.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QFileInfo>

namespace files {

bool isAccessFile(const QString& path)
{
    static const QStringList names = {u"USERS.CFG"_s, u"USER.TMP"_s};
    const QFileInfo file(native(path));
    return names.contains(file.fileName(), Qt::CaseInsensitive)
           || names.contains(QFileInfo(file.canonicalFilePath()).fileName(), Qt::CaseInsensitive);
}

bool isOfProgram(const QString& path, const QString& folder)
{
    const QString file = native(path);
    if (exact::liesWithin(file, native(folder)))
        return false;
    const QString real = QFileInfo(file).canonicalFilePath();
    QDir above = QFileInfo(real.isEmpty() ? file : real).dir();
    do {
        if (exists(above.filePath(u"USERS.CFG"_s))) // each program folder has one
            return true;
    } while (above.cdUp());
    return exact::liesWithin(file, GDE_EXE());
}

} // namespace files
