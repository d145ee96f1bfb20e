#include "shared/accounts/reading/counter_photos.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QDirIterator>
#include <QRegularExpression>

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

// Empty = no photo of counters.
QString machineAndDay(const QString& name)
{
    static const QRegularExpression beginning(
        u"^.{%1,}?-\\d{%2}"_s.arg(QString::number(codeLength), QString::number(dateLength)));
    return beginning.match(name).captured();
}

} // namespace

bool CounterPhotos::isOfCounters(const QString& photo)
{
    return QDate::fromString(machineAndDay(photo).right(dateLength), u"yyyyMMdd"_s).isValid();
}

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

QStringList CounterPhotos::namesFor(const QString& photo)
{
    const qsizetype point = photo.lastIndexOf(u'.');
    // Phones and messengers also write ".jpeg".
    const QString ending = photo.mid(point).compare(extension, Qt::CaseInsensitive) == 0 ? photo.mid(point) : extension;
    const QString name = photo.left(point);
    const QString found = machineAndDay(name);
    const QString beginning = found.isEmpty() ? name : found;
    QStringList names;
    if (found.isEmpty() || name.size() <= found.size() + freeCharacters)
        names += name + ending;
    for (const QChar mark : u"ABCDEFGHIJKLMNOPQRSTUVWXYZ123456789"_s) // numbers are what users give
        names += beginning + u'-' + mark + ending;
    return names + QStringList{beginning + ending};
}

} // namespace accounts
