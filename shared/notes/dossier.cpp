#include "shared/notes/dossier.h"

#include "platform/boxes/boxes.h"
#include "platform/files/lock_file.h"
#include "platform/files/move_file.h"
#include "platform/files/paths.h"
#include "platform/files/remove_file.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/notes/note_editor.h"
#include "shared/session/database_address.h"
#include "shared/session/firms.h"

#include <QDir>
#include <QDirIterator>
#include <QFileInfo>
#include <QLocale>
#include <QLockFile>

#include <algorithm>

namespace notes {

namespace {

constexpr int codeLength = 5; // a short code keeps its blanks in the name of the note
const QByteArray lineBreak = "\r\n";

QByteArray dateLine(QDate date)
{
    const QLocale serbian(QLocale::Serbian, QLocale::LatinScript, QLocale::Serbia);
    return lineBreak + text::encode(serbian.toString(date, u"d. MMMM yyyy"_s)) + lineBreak;
}

QByteArray datedHeader(QDate date)
{
    return lineBreak + QByteArray(10, ' ') + dateLine(date);
}

// A power cut can leave zeros in place of the end of a text, or of all of it.
QByteArray withoutZerosAtEnd(QByteArray note)
{
    while (note.endsWith('\0'))
        note.chop(1);
    return note;
}

// By their numbers and names. A firm without a name may be any.
bool areSameFirms(const QString& firmsFolder, const QString& otherFolder)
{
    const std::vector<session::Firm> firms = session::firmsIn(firmsFolder), others = session::firmsIn(otherFolder);
    return !firms.empty() && std::ranges::all_of(firms, [&](const session::Firm& firm) {
        return !firm.name.isEmpty() && std::ranges::any_of(others, [&](const session::Firm& other) {
            return other.number == firm.number && other.name == firm.name;
        });
    });
}

// All documents once lay in the program folder, wherever the firms were. The same firms elsewhere get a copy of those
// when they have none yet.
bool bringFormerDocuments(const QString& firms, const QString& documents)
{
    const QString formerFirms = files::native(u"FIRME"_s);
    const QDir former(files::native(formerFirms + u"/DOCUMENTS"_s));
    if (files::exists(documents) || !former.exists() || !areSameFirms(formerFirms, firms))
        return true;
    const boxes::EC_P wait;
    const QString started = documents + u".NEW"_s;
    bool isDone = files::makeFolder(started);
    QString reason = started;
    for (QDirIterator file(former.path(), QDir::Files, QDirIterator::Subdirectories); isDone && file.hasNext();) {
        const QString copy = started + u'/' + former.relativeFilePath(file.next());
        isDone = files::makeFolder(QFileInfo(copy).path()) && files::copyFile(file.filePath(), copy, &reason);
    }
    isDone = isDone && files::moveFolder(started, documents, &reason);
    if (!isDone) {
        files::removeFolder(started);
        boxes::C_GRESKA(reason, u"Dokumenti nisu kopirani - Documents not copied"_s);
    }
    return isDone;
}

} // namespace

QString documentsFolder(const QString& dataFolder, const QString& machine)
{
    const session::DatabaseAddress address(dataFolder);
    const bool isOfFirm = address.firmsFolder() != address.firmFolder();
    const QString firms = isOfFirm ? files::native(address.firmsFolder()) : files::GDE_EXE() + u"\\FIRME"_s;
    const QString documents = files::native(firms + u"\\DOCUMENTS"_s);
    const QString folder = documents + u'\\' + files::safeName(machine);
    // On a drive that is gone nothing is made in its place. Who opens something in the folder reports when it is
    // missing.
    if (!isOfFirm || (files::exists(firms) && bringFormerDocuments(firms, documents)))
        files::makeFolder(folder);
    return folder;
}

void DOSIJE_DOC(const QString& dataFolder, const QString& machine, const QString& name)
{
    const QString code = machine.leftJustified(codeLength);
    const QString title = code + u'-' + name;
    const QString file = documentsFolder(dataFolder, code) + u'\\' + files::safeName(code + u"_NOTE.DOC"_s);
    const QDate today = text::today();
    QLockFile alone(files::native(file) + u".lock"_s); // else somebody's save in this moment would be lost
    const bool isHeld = !files::tryLock(alone, 2000) && alone.error() == QLockFile::LockFailedError;

    QByteArray note = datedHeader(today) + text::encode(title);
    bool hasToday = true; // the file's own time tells when it was saved or copied, not what it holds
    QString damaged;
    if (files::exists(file)) {
        QString reason;
        const std::optional<QByteArray> present = files::readWhole(file, &reason);
        if (!present) { // writing now would lose what it holds
            boxes::C_GRESKA(reason, title);
            return;
        }
        note = withoutZerosAtEnd(*present);
        if (!canBeWrittenBack(note)) {
            alone.unlock();
            if (const programs::Outcome opened = programs::DC_SPAWNURL(files::native(file)); !opened)
                boxes::C_GRESKA(opened.reason, title);
            return;
        }
        if (note != *present)
            damaged = files::setAside(file, &reason);
        if (note != *present && damaged.isEmpty()) {
            boxes::C_GRESKA(reason, title);
            return;
        }
        hasToday = note.contains(dateLine(today));
    }
    // A note that cannot be written can still be read; the editor reports when it cannot save either.
    if (!isHeld)
        (void)files::writeWhole(file, (hasToday ? lineBreak : datedHeader(today)) + note);
    alone.unlock();
    if (!damaged.isEmpty())
        boxes::C_GRESKA(u"Dosije je oštećen: nedostaje kraj teksta ili ceo tekst.;Možda ga ima u rezervnoj kopiji.; ;"
                        "The dossier was damaged: the end of its text is lost, or all of it.;A backup may have it.; ;"
                        "Oštećen fajl - The damaged file:;%1"_s.arg(damaged),
                        title);
    XEEDITOR1({.file = files::native(file), .title1 = title, .title2 = u"Dosije"_s});
}

} // namespace notes
