#include "platform/boxes/file_dialogs.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/service.h"
#include "platform/files/access_files.h"

namespace boxes {
namespace {

QString chooseFile(const FileChoice& choice)
{
    for (;;) {
        const QString file = service().chooseFile(choice);
        if (!files::isAccessFile(file))
            return file;
        refuseAccessFile(file);
    }
}

} // namespace

void refuseAccessFile(const QString& file)
{
    C_GRESKA(u"Fajl sa pravima korisnika se ne otvara.;The file of the users' rights is never opened.;"_s + file,
             u"STOP"_s);
}

QString chooseFileToOpen(const QString& title, const QString& start, const QString& filter)
{
    return chooseFile({.kind = FileChoice::Kind::Open, .title = title, .start = start, .filter = filter});
}

QString chooseFileToSave(const QString& title, const QString& start, const QString& filter, const QString& ending)
{
    return chooseFile(
        {.kind = FileChoice::Kind::Save, .title = title, .start = start, .filter = filter, .ending = ending});
}

QString chooseFolder(const QString& title, const QString& start)
{
    return service().chooseFile({.kind = FileChoice::Kind::Folder, .title = title, .start = start});
}

} // namespace boxes
