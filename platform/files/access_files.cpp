#include "platform/files/access_files.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QFileInfo>

namespace files {

bool isAccessFile(const QString& path)
{
    static const QStringList names = {u"USERS.CFG"_s, u"USER.TMP"_s};
    const QFileInfo file(native(path));
    return names.contains(file.fileName(), Qt::CaseInsensitive)
           || names.contains(QFileInfo(file.canonicalFilePath()).fileName(), Qt::CaseInsensitive);
}

} // namespace files
