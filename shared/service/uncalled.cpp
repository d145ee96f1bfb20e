#include "shared/service/uncalled.h"

#include "platform/boxes/file_dialogs.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "shared/notes/dossier.h"

namespace service {

void XDOCUMENTS_DOC(const QString& machine, const QString& name)
{
    boxes::chooseFileToOpen(u"D O K U M E N T A  A P A R A T A: "_s + machine + u' ' + name,
                            files::native(notes::documentsFolder(machine)));
}

} // namespace service
