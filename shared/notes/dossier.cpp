#include "shared/notes/dossier.h"

#include "platform/boxes/boxes.h"
#include "platform/files/lock_file.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/notes/note_editor.h"
#include "shared/session/database_address.h"

#include <QDateTime>
#include <QFileInfo>
#include <QLocale>
#include <QLockFile>

namespace notes {

namespace {

constexpr int codeLength = 5; // a short code keeps its blanks in the name of the note
const QByteArray lineBreak = "\r\n";

QByteArray datedHeader(QDate date)
{
    const QLocale serbian(QLocale::Serbian, QLocale::LatinScript, QLocale::Serbia);
    const QString words = serbian.toString(date, u"d. MMMM yyyy"_s);
    return lineBreak + QByteArray(10, ' ') + lineBreak + text::encode(words) + lineBreak;
}

} // namespace

QString documentsFolder(const QString& dataFolder, const QString& machine)
{
    const session::DatabaseAddress address(dataFolder);
    const bool isOfFirm = address.firmsFolder() != address.firmFolder();
    const QString firms = isOfFirm ? files::native(address.firmsFolder()) : files::GDE_EXE() + u"\\FIRME"_s;
    const QString folder = firms + u"\\DOCUMENTS\\"_s + files::safeName(machine);
    if (!isOfFirm || files::exists(firms)) // on a drive that is gone nothing is made in its place
        files::makeFolder(folder);         // who opens something in it reports when it is not there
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
    bool isToday = true;
    if (files::exists(file)) {
        QString reason;
        const std::optional<QByteArray> present = files::readWhole(file, &reason);
        if (!present) { // writing now would lose what it holds
            boxes::C_GRESKA(reason, title);
            return;
        }
        note = *present;
        isToday = QFileInfo(files::native(file)).lastModified().date() == today;
    }
    // A note that cannot be written can still be read; the editor reports when it cannot save either.
    if (!isHeld)
        (void)files::writeWhole(file, (isToday ? lineBreak : datedHeader(today)) + note);
    alone.unlock();
    XEEDITOR1({.file = files::native(file), .title1 = title, .title2 = u"Dosije"_s});
}

} // namespace notes
