#include "platform/libraries/library.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QFileInfo>

namespace libraries {

Library::Library(const QString& path)
{
    const QString file = files::native(path);
    if (!QFileInfo(file).isFile()) {
        reason_ = u"File not found: "_s + path;
        return;
    }
    library_.setFileName(file);
    library_.setLoadHints(QLibrary::PreventUnloadHint);
    if (!library_.load())
        reason_ = library_.errorString();
}

} // namespace libraries
