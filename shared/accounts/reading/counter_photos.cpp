#include "shared/accounts/reading/counter_photos.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QDirIterator>

namespace accounts {

namespace {

constexpr int codeLength = 5;
constexpr int dateLength = 8;
constexpr int freeCharacters = 2; // "-1" to "-9" for further photos of the day
const QString extension = u".JPG"_s;

// "00123-"; a short code keeps its blanks.
QString beginning(const QString& machine)
{
    return files::safeName(machine.leftJustified(codeLength) + u'-');
}

} // namespace

CounterPhotos::CounterPhotos(const QString& dataFolder, const QString& machine)
{
    const QString beginning = accounts::beginning(machine);
    const qsizetype shortest = beginning.size() + dateLength + extension.size();
    // Without filters no file has to be opened.
    QDirIterator photos(files::native(dataFolder + u"/FOTO"_s), QDir::AllEntries | QDir::Hidden | QDir::System);
    while (photos.hasNext()) {
        photos.next();
        const QString name = photos.fileName();
        if (name.size() < shortest || name.size() > shortest + freeCharacters
            || !name.startsWith(beginning, Qt::CaseInsensitive) || !name.endsWith(extension, Qt::CaseInsensitive))
            continue;
        const QDate reading = QDate::fromString(name.mid(beginning.size(), dateLength), u"yyyyMMdd"_s);
        if (reading.isValid())
            readings_.insert(reading);
    }
}

QString CounterPhotos::pattern(const QString& dataFolder, const QString& machine, QDate reading)
{
    return dataFolder + u"\\FOTO\\"_s + beginning(machine) + reading.toString(u"yyyyMMdd"_s)
           + QString(freeCharacters, u'?') + extension;
}

} // namespace accounts
