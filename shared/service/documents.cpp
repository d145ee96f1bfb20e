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

struct Ending {
    QStringView ending;
    DocumentKind kind;
};

constexpr Ending endings[] = {
    {u"RTF", DocumentKind::WordProcessor}, {u"DOC", DocumentKind::WordProcessor}, {u"CHM", DocumentKind::CompiledHelp},
    {u"EXE", DocumentKind::Program},       {u"PRG", DocumentKind::PlainText},     {u"TXT", DocumentKind::PlainText},
    {u"XPJ", DocumentKind::PlainText},     {u"ARC", DocumentKind::PlainText},     {u"CH", DocumentKind::PlainText},
    {u"CFG", DocumentKind::PlainText},     {u"INI", DocumentKind::PlainText},     {u"BAT", DocumentKind::PlainText},
    {u"CMD", DocumentKind::PlainText},     {u"XML", DocumentKind::PlainText},     {u"JSON", DocumentKind::PlainText},
    {u"AU3", DocumentKind::PlainText},     {u"HTM", DocumentKind::Desktop},       {u"HTML", DocumentKind::Desktop},
    {u"DOCX", DocumentKind::Desktop},      {u"PDF", DocumentKind::Desktop},       {u"XLS", DocumentKind::Desktop},
    {u"XLSX", DocumentKind::Desktop},      {u"ODT", DocumentKind::Desktop},
};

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
    switch (documentKind(file)) {
    case DocumentKind::Unknown: break;
    case DocumentKind::Program:
        if (files::exists(file))
            reportFailure(programs::start(file), file);
        else
            boxes::C_GRESKA(file, u"NE POSTOJI FAJL:"_s);
        break;
    case DocumentKind::PlainText: openText(file); break;
    case DocumentKind::WordProcessor:
    case DocumentKind::CompiledHelp:
    case DocumentKind::Desktop: reportFailure(programs::DC_SPAWNURL(file), file); break;
    }
}

} // namespace

DocumentKind documentKind(const QString& path)
{
    const QString ending = QFileInfo(path).suffix().toUpper();
    for (const Ending& known : endings)
        if (known.ending == ending)
            return known.kind;
    return DocumentKind::Unknown;
}

void DOCUMENTS_DOC(const QString& dataFolder, const QString& machine)
{
    const QString folder = files::native(notes::documentsFolder(dataFolder, machine));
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
