#include "platform/boxes/file_boxes.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/remove_file.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

namespace boxes {

bool copyOrReport(const QString& from, const QString& to)
{
    QString reason;
    if (files::copyFile(from, to, &reason))
        return true;
    C_GRESKA(u"Not copied - Nije kopirano:;%1;-> %2;%3"_s.arg(from, to, reason));
    return false;
}

bool removeOrReport(const QString& file)
{
    QString reason;
    if (files::removeFile(file, &reason))
        return true;
    C_GRESKA(u"Not removed - Nije obrisano:;%1;%2"_s.arg(file, reason));
    return false;
}

bool makeFolderOrReport(const QString& folder)
{
    if (files::makeFolder(folder))
        return true;
    C_GRESKA(folder, u"Folder not made:"_s);
    return false;
}

} // namespace boxes
