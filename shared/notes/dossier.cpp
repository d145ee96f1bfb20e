#include "shared/notes/dossier.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "shared/notes/note_editor.h"
#include "shared/session/database_address.h"

#include <QLocale>

namespace notes {

namespace {

constexpr int codeLength = 5; // a short code keeps its blanks in the name of the note

} // namespace

QString documentsFolder(const QString& dataFolder, const QString& machine)
{
    const session::DatabaseAddress address(dataFolder);
    const bool isOfFirm = address.firmsFolder() != address.firmFolder();
    const QString firms = isOfFirm ? files::native(address.firmsFolder()) : files::GDE_EXE() + u"\\FIRME"_s;
    const QString folder = files::native(firms + u"\\DOCUMENTS\\"_s + files::safeName(machine));
    // On a drive that is gone nothing is made in its place. Who opens something in the folder reports when it is
    // missing.
    if (!isOfFirm || files::exists(firms))
        files::makeFolder(folder);
    return folder;
}

void DOSIJE_DOC(const QString& dataFolder, const QString& machine, const QString& name)
{
    const QString code = machine.leftJustified(codeLength);
    const QString title = code + u'-' + name;
    const QString file = documentsFolder(dataFolder, code) + u'\\' + files::safeName(code + u"_NOTE.DOC"_s);
    if (const std::optional<QByteArray> note = files::readWhole(file); note && !canBeWrittenBack(*note)) {
        if (const programs::Outcome opened = programs::DC_SPAWNURL(files::native(file)); !opened)
            boxes::C_GRESKA(opened.reason, title);
        return;
    }
    const QLocale serbian(QLocale::Serbian, QLocale::LatinScript, QLocale::Serbia);
    XEEDITOR1({.file = files::native(file),
               .title1 = title,
               .title2 = u"Dosije"_s,
               .date = serbian.toString(text::today(), u"d. MMMM yyyy"_s)});
}

} // namespace notes
