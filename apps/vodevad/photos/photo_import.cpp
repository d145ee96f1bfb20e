#include "apps/vodevad/photos/photo_import.h"

#include "platform/boxes/boxes.h"
#include "platform/files/folder_list.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"
#include "shared/accounts/reading/counter_photos.h"

#include <QDir>
#include <QFileInfo>
#include <QHash>

#include <algorithm>
#include <optional>

namespace photos {

using namespace files::exact;

namespace {

const QString dropFolder = u"C:\\FOTO"_s;

const QString instruction = u"Preuzmi fotografije:; ;"
                            "Posle fotografisanja brojača IN i brojača OUT ;"
                            "na aparatu čija je šifra 00123 a dana 01.11.2012,;"
                            "u folder C:\\FOTO kopirajte sliku iz fotoaparata;"
                            "i preimenujte je u naziv: 00123-20121101.JPG; ;"
                            "Ovaj program će preuzeti sliku iz foldera C:\\FOTO;"
                            "i dodaće je u bazu podataka uz karticu aparata 00123;"
                            "pod datum 01.11.2012 odakle program može da je vidi.;"
                            "_____________________________________________; ;"
                            "Download Photo:; ;"
                            "After photographing counters IN and counters OUT;"
                            "the aparatus which is code 00123 a date 01.11.2012,;"
                            "in the folder C:\\FOTO copy the image from the camera;"
                            "and rename it to a name: 00123-20121101.JPG;;"
                            "This program will take image from the folder C:\\FOTO;"
                            "and add it to database with the card aparatus 00123;"
                            "under the date of 01.11.2012 where program can see it.; "_s;

const QString noDay = u";     U nazivu nema šifre i dana, pa je račun ne prikazuje: preimenujte je u 00123-20121101.JPG"
                      ";     No code and day in its name, so no account shows it: rename it like 00123-20121101.JPG"_s;

bool isSamePhoto(const QString& one, const QString& other)
{
    if (QFileInfo(one).size() != QFileInfo(other).size())
        return false;
    const std::optional<QByteArray> content = readWhole(one);
    return content && content == readWhole(other);
}

// Where the photo now is in the database; empty = not there. What lies there already is never replaced.
// `present`: the files there, by their names in capitals.
QString take(const QString& photo, const QDir& database, QHash<QString, QString>& present, QString& reason)
{
    QString free;
    for (const QString& name : accounts::CounterPhotos::namesFor(QFileInfo(photo).fileName())) {
        const QString there = present.value(name.toUpper());
        const QString path = database.filePath(there.isEmpty() ? name : there);
        if (!there.isEmpty() && isSamePhoto(photo, path))
            return path;
        if (free.isEmpty() && !QFileInfo::exists(path))
            free = path;
    }
    if (free.isEmpty()) {
        reason = u"previše fotografija sa tim nazivom - too many photos of that name"_s;
        return {};
    }
    if (!writeNew(
            free, [&](const QString& path) { return copyFile(photo, path, &reason); }, &reason))
        return {};
    present.insert(QFileInfo(free).fileName().toUpper(), QFileInfo(free).fileName());
    return free;
}

} // namespace

void PREUZMI_FOTOGRAFIJE(const session::DataFolder& data)
{
    const QString photos = data.folder + u"\\FOTO"_s;
    files::makeFolder(dropFolder);  // a folder that is missing shows in the answers below
    if (files::exists(data.folder)) // else the share is gone, and photos would vanish below it when it is back
        files::makeFolder(photos);
    const QString shownFolder = QDir::toNativeSeparators(files::native(dropFolder)); // where the user finds it here
    if (!boxes::C__NEDA(QString(instruction).replace(dropFolder, shownFolder),
                        u"Preuzmi fotografije - Download Photo"_s))
        return;
    QList<files::FolderFile> found =
        files::folderList(dropFolder, u"*.JPG"_s) + files::folderList(dropFolder, u"*.JPEG"_s);
    // Names that the account finds are the shortest ones, and keep their photos.
    std::ranges::stable_sort(found, {}, [](const files::FolderFile& photo) { return photo.name.size(); });
    if (found.isEmpty()) {
        const QString text = u"Nema JPG fotografija u folderu %1\rHAS NO JPG PHOTOS IN FOLDER %1\r"_s;
        boxes::C_GRESKA(text.arg(shownFolder), u"STOP"_s);
        return;
    }

    QStringList failed, unseen, taken;
    {
        const boxes::EC_P wait;
        // The path layer would list the whole folder for each new name.
        const QDir source(files::native(dropFolder)), target(files::native(photos));
        QHash<QString, QString> present;
        for (const QString& name : target.entryList(QDir::Files, QDir::Unsorted))
            present.insert(name.toUpper(), name);
        for (const files::FolderFile& photo : found) {
            const QString shown = shownFolder + QDir::separator() + photo.name;
            // Where "\" can stand in a name it would lead into another folder.
            QString reason = photo.name;
            const QString to =
                photo.name.contains(u'\\') ? QString() : take(source.filePath(photo.name), target, present, reason);
            const QString done = u" Preuzeto: "_s + shown + u" -> na -> "_s + to;
            if (to.isEmpty())
                failed += u" Nije preuzeto: "_s + shown + u" : "_s + reason;
            else if (!accounts::CounterPhotos::isOfCounters(photo.name))
                unseen += done + noDay;
            else
                taken += done;
            wait.step();
        }
    }
    QStringList report; // begins with what there is to do
    for (int number = 0; const QStringList& group : {failed, unseen, taken}) {
        for (const QString& photo : group)
            report += QString::number(++number).leftJustified(4) + photo;
        if (!group.isEmpty())
            report += QString();
    }
    boxes::C__PROCITAJ(report.join(u';'), u"IZVEŠTAJ O PREUZIMANJU FOTOGRAFIJA"_s);
}

} // namespace photos
