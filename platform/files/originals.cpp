#include "platform/files/originals.h"

#include "platform/files/folder_list.h"
#include "platform/files/paths.h"

#include <algorithm>

namespace files {
namespace {

const QString originals = u"/ORIGINAL"_s;

} // namespace

QString ownOrOriginal(const QString& path)
{
    const qsizetype name = std::max(path.lastIndexOf(u'/'), path.lastIndexOf(u'\\'));
    if (name < 0 || exists(path))
        return path;
    const QString original = path.first(name) + originals + path.sliced(name);
    return exists(original) ? original : path;
}

QStringList ownAndOriginals(const QString& folder, const QString& mask)
{
    QStringList names;
    for (const QString& place : {folder, folder + originals})
        for (const FolderFile& file : folderList(place, mask))
            if (!names.contains(file.name, Qt::CaseInsensitive))
                names += file.name;
    names.sort(Qt::CaseInsensitive);
    return names;
}

} // namespace files
