#include "apps/galvina/controls/rename_in_place.h"

#include "apps/galvina/files/file_operations.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "platform/files/paths.h"

#include <QDir>

namespace galvina {

std::optional<QString> renameInPlace(const QString& path, const QString& typedName)
{
    const QFileInfo old(path);
    QString name = typedName.trimmed();
    if (typedName == old.fileName() || name == old.fileName())
        return path;
    const auto refuse = [&](const QString& reason) {
        showError(translated(u"Can not rename: %1"_s).arg(old.fileName()) + u'\n' + translated(reason));
        return std::nullopt;
    };
    // A key that was meant for the list can empty the field up to the extension, and Linux hides such a file.
    const bool isEmptied = name == u'.' + old.suffix() || name.count(u'.') == name.size();
    // Windows, which may share the folder, could not open a photo named "COM1".
    if (isEmptied || name.contains(u'/') || name.contains(u'\\') || files::isDeviceName(name))
        return refuse(u"This is not a valid name."_s);
    // Under a name such as "Bar 5.2.2012" no program would take it for a photo any more.
    if (old.isFile() && IsSupportedFile(path) && !IsSupportedFile(name))
        name += u'.' + old.suffix();
    QStringList others = old.dir().entryList(QDir::AllEntries | QDir::Hidden | QDir::System, QDir::Unsorted);
    others.removeOne(old.fileName());
    if (others.contains(name, Qt::CaseInsensitive))
        return refuse(u"The name is taken."_s);
    const QString renamed = old.dir().filePath(name);
    QString reason;
    return MyFile_Rename(path, renamed, &reason) ? std::optional(renamed) : refuse(reason);
}

} // namespace galvina
