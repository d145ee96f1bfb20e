#include "shared/service/documents.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/file_dialogs.h"
#include "platform/files/paths.h"
#include "platform/programs/starter.h"
#include "platform/text/literals.h"
#include "shared/notes/dossier.h"
#include "shared/notes/note_editor.h"

#include <QFileInfo>

namespace service {

namespace {

const QStringList textEndings{u"PRG"_s, u"TXT"_s, u"XPJ"_s, u"ARC"_s, u"CH"_s,   u"CFG"_s,
                              u"INI"_s, u"BAT"_s, u"CMD"_s, u"XML"_s, u"JSON"_s, u"AU3"_s};

const QStringList desktopEndings{u"RTF"_s,  u"DOC"_s, u"CHM"_s, u"HTM"_s,  u"HTML"_s,
                                 u"DOCX"_s, u"PDF"_s, u"XLS"_s, u"XLSX"_s, u"ODT"_s};

void reportFailure(const programs::Outcome& outcome, const QString& file)
{
    if (!outcome)
        boxes::C_GRESKA(outcome.reason, file);
}

void openText(const QString& file)
{
    const QString editor = files::GDE_EXE() + u"\\notepad2.exe"_s; // the user's own, when he has it
    if (programs::isPresent(editor))
        reportFailure(programs::startAndWait(editor, {file}), file);
    else if (programs::isPresent(u"NOTEEDIT.EXE"_s))
        notes::XEEDITOR1({.file = file, .width = 120, .height = 30, .title1 = QFileInfo(file).fileName()});
    else
        boxes::C_GRESKA(editor, u"File not found:"_s);
}

void openDocument(const QString& file)
{
    const QString ending = QFileInfo(file).suffix().toUpper();
    if (textEndings.contains(ending))
        openText(file);
    else if (desktopEndings.contains(ending))
        reportFailure(programs::DC_SPAWNURL(file), file);
    else if (ending == u"EXE" && files::exists(file))
        reportFailure(programs::start(file), file);
    else if (ending == u"EXE")
        boxes::C_GRESKA(file, u"NE POSTOJI FAJL:"_s);
}

} // namespace

void DOCUMENTS_DOC(const QString& machine)
{
    const QString folder = files::native(notes::documentsFolder(machine));
    if (!QFileInfo(folder).isDir()) {
        boxes::C_GRESKA(folder, u"Folder not found:"_s);
        return;
    }
    for (;;) {
        const QString file = boxes::chooseFileToOpen({}, folder);
        if (file.isEmpty())
            return;
        openDocument(file);
    }
}

} // namespace service
