#include "shared/viewer/show_page.h"

#include "platform/files/paths.h"
#include "platform/programs/starter.h"
#include "shared/viewer/viewer_settings.h"

namespace viewer {

void showOnDesktop(const QString& path)
{
    if (!files::exists(path))
        return boxes::C_GRESKA(path, u"File not found:"_s);
    if (const programs::Outcome outcome = programs::DC_SPAWNURL(files::native(path)); !outcome)
        boxes::C_GRESKA(path + u';' + outcome.reason, u"Viewer not found:"_s);
}

void showInChosenViewer(const QString& path)
{
    const QString program = PREUZMI_ADRESU_PROGRAMA_ZA_HTML();
    if (program.isEmpty())
        return boxes::C_GRESKA(u"Not set Viewer (HTML WEB browser or Word...)"_s, u"Stop"_s);
    if (!programs::isPresent(program)) {
        // The defaults are guesses, and the user has done nothing wrong where they do not fit.
        return isDefaultPath(program) ? showOnDesktop(path) : boxes::C_GRESKA(program, u"Viewer not found:"_s);
    }
    if (const programs::Outcome outcome = programs::start(program, {files::native(path)}); !outcome)
        boxes::C_GRESKA(outcome.reason, program);
}

} // namespace viewer
