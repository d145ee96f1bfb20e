#include "apps/vodevad/photos/photo_import.h"

#include "platform/boxes/boxes.h"
#include "platform/files/folder_list.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QHash>

namespace photos {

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
    const QList<files::FolderFile> found = files::folderList(dropFolder, u"*.JPG"_s);
    if (found.isEmpty()) {
        const QString text = u"Nema JPG fotografija u folderu %1\rHAS NO JPG PHOTOS IN FOLDER %1\r"_s;
        boxes::C_GRESKA(text.arg(shownFolder), u"STOP"_s);
        return;
    }

    QStringList failed, taken;
    {
        const boxes::EC_P wait;
        // The path layer would list the whole folder for each new name.
        const QDir source(files::native(dropFolder)), target(files::native(photos));
        QHash<QString, QString> present;
        for (const QString& name : target.entryList(QDir::Files, QDir::Unsorted))
            present.insert(name.toUpper(), name);
        for (const files::FolderFile& photo : found) {
            const QString to = target.filePath(present.value(photo.name.toUpper(), photo.name));
            const QString shown = shownFolder + QDir::separator() + photo.name;
            QString reason;
            if (files::exact::copyFile(source.filePath(photo.name), to, &reason))
                taken += u" Preuzeto: "_s + shown + u" -> na -> "_s + QDir::toNativeSeparators(to);
            else
                failed += u" Nije preuzeto: "_s + shown + u" : "_s + reason;
            wait.step();
        }
    }
    QStringList report;
    for (const QString& photo : failed + taken)
        report += QString::number(report.size() + 1).leftJustified(4) + photo;
    report += QString();
    boxes::C__PROCITAJ(report.join(u';'), u"IZVEŠTAJ O PREUZIMANJU FOTOGRAFIJA"_s);
}

} // namespace photos
