#include "shared/notes/dossier.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/notes/note_editor.h"

#include <QFileInfo>
#include <QLocale>

namespace notes {

namespace {

constexpr int codeLength = 5; // a short code keeps its blanks in the name of the note
const QByteArray lineBreak = "\r\n";

QByteArray datedHeader()
{
    const QLocale serbian(QLocale::Serbian, QLocale::LatinScript, QLocale::Serbia);
    const QByteArray today = text::encode(serbian.toString(text::today(), u"d. MMMM yyyy"_s));
    return lineBreak + QByteArray(10, ' ') + lineBreak + today + lineBreak;
}

} // namespace

QString documentsFolder(const QString& machine)
{
    const QString folder = files::native(files::GDE_EXE() + u"\\FIRME\\DOCUMENTS\\"_s + files::safeName(machine));
    files::makeFolder(folder); // who opens something in it reports when it is missing
    return folder;
}

void DOSIJE_DOC(const QString& machine, const QString& name)
{
    const QString code = machine.leftJustified(codeLength);
    const QString title = code + u'-' + name;
    const QString file = files::native(documentsFolder(code) + u'\\' + files::safeName(code + u"_NOTE.DOC"_s));
    const QFileInfo saved(file);
    if (!saved.exists()) {
        (void)files::writeWhole(file, lineBreak + datedHeader() + text::encode(title));
    } else if (const std::optional<QByteArray> note = files::readWhole(file)) {
        if (!canBeWrittenBack(*note)) {
            if (const programs::Outcome opened = programs::DC_SPAWNURL(file); !opened)
                boxes::C_GRESKA(opened.reason, title);
            return;
        }
        const bool hasToday = saved.lastModified().date() == text::today();
        (void)files::writeWhole(file, (hasToday ? lineBreak : datedHeader()) + *note);
    }
    XEEDITOR1({.file = file, .title1 = title, .title2 = u"Dosije"_s}); // reports what cannot be read or saved
}

} // namespace notes
