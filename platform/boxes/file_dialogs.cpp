#include "platform/boxes/file_dialogs.h"

#include "platform/boxes/service.h"

namespace boxes {

QString chooseFileToOpen(const QString& title, const QString& start, const QString& filter)
{
    return service().chooseFile({.kind = FileChoice::Kind::Open, .title = title, .start = start, .filter = filter});
}

QString chooseFileToSave(const QString& title, const QString& start, const QString& filter, const QString& ending)
{
    return service().chooseFile(
        {.kind = FileChoice::Kind::Save, .title = title, .start = start, .filter = filter, .ending = ending});
}

QString chooseFolder(const QString& title, const QString& start)
{
    return service().chooseFile({.kind = FileChoice::Kind::Folder, .title = title, .start = start});
}

} // namespace boxes
