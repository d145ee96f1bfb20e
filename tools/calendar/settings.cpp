#include "tools/calendar/settings.h"

#include "platform/dates/user_dates.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QFileInfo>

namespace calendar {
namespace {

const QString section = u"Calendar"_s;
const desk::IniStore::PlaceKeys placeKeys = {u"winX"_s, u"winY"_s, u"Width"_s, u"Height"_s};
const QString currentFormatKeys[] = {u"CurrentFormat"_s, u"CurrentTformat"_s};

struct Switch {
    const char* key;
    bool Settings::*value;
    bool usual;
    bool isSaved = true;
};
const Switch switches[] = {{"XPstyle", &Settings::XPstyle, true},
                           {"HandButtons", &Settings::HandButtons, true, false},
                           {"HideToday", &Settings::HideToday, false},
                           {"DayInTitle", &Settings::DayInTitle, true, false},
                           {"withButtons", &Settings::withButtons, true},
                           {"AlwaysOnTop", &Settings::AlwaysOnTop, false},
                           {"StartFullYear", &Settings::StartFullYear, false},
                           {"CloseWhenCopy", &Settings::CloseWhenCopy, true},
                           {"WeekNumbers", &Settings::WeekNumbers, false},
                           {"SystemTray", &Settings::SystemTray, false},
                           {"NewTrayMode", &Settings::NewTrayMode, true, false}};

QString formatKey(size_t list, size_t format)
{
    return u"Format%1.%2"_s.arg(list + 1).arg(format);
}

} // namespace

QString dataFolder(const QStringList& arguments, const QString& programFolder, const QString& currentFolder)
{
    for (const QString& argument : arguments)
        if (const QString folder = desk::namedFolder(argument, currentFolder);
            !folder.isEmpty() && !argument.startsWith(u'/'))
            return folder;
    return QFileInfo(files::native(settingsFile(programFolder))).size() > 0 ? programFolder : currentFolder;
}

QString settingsFile(const QString& folder)
{
    return folder + u"/Calendar.ini"_s;
}

QString formatMoment(const QDateTime& moment, const QString& picture)
{
    const QString rest = picture.section(u'[', 1);
    return dates::formatDate(moment.date(), picture.section(u'[', 0, 0))
           + dates::formatTime(moment.time(), rest.section(u']', 0, 0))
           + dates::formatDate(moment.date(), rest.section(u']', 1));
}

bool renameOlderKeys(desk::IniStore& store)
{
    store.select(section);
    bool isRenamed = false;
    for (size_t list = 0; list < 2; ++list)
        for (size_t format = 0; format < 10; ++format)
            if (const QString older = (list == 0 ? u"Format%1"_s : u"TFormat%1"_s).arg(format);
                !store.read(older).isEmpty()) {
                store.rename(older, formatKey(list, format));
                isRenamed = true;
            }
    return isRenamed;
}

Settings::Settings(desk::IniStore& store, const desk::Folders& folders)
{
    store.select(section);
    for (const Switch& one : switches)
        this->*one.value = store.readNumber(QString::fromLatin1(one.key), one.usual);
    Language = store.read(u"Language"_s);
    Holidir = desk::fullPath(store.read(u"Holidir"_s), folders.data);
    if (Holidir.isEmpty())
        Holidir = folders.program;
    HolidayFile = store.read(u"HolidayFile"_s);
    LaunchExternal = desk::fullPath(desk::expandVariables(store.read(u"LaunchExternal"_s)), folders.data);

    formats[0].pictures = {dates::longDatePicture(), dates::shortDatePicture()};
    formats[1].pictures = {u'[' + dates::timePicture() + u']', dates::shortDatePicture() + u"[ - HH:mm]"_s};
    for (size_t list = 0; list < 2; ++list) {
        auto& [pictures, current] = formats[list];
        for (size_t format = 0; format < pictures.size(); ++format)
            pictures[format] = store.read(formatKey(list, format), pictures[format]);
        current = size_t(store.readNumber(currentFormatKeys[list]));
        if (list == 1 && current > 9)
            current -= 10;
        if (current >= pictures.size() || pictures[current].isEmpty())
            current = 0;
    }

    place = store.readPlace(placeKeys, {440, 200, 100, 100});
    MaxButtonWidth = store.readNumber(u"MaxButtonWidth"_s);
    StartPrevious = store.readNumber(u"StartPrevious"_s);
    FullYearRows = store.readNumber(u"FullYearRows"_s, 4);
    FirstDOW = store.readNumber(u"FirstDOW"_s, -1);
    BGcolorMain = store.readNumber(u"BGcolorMain"_s, -1);
    BGcolorTitle = store.readNumber(u"BGcolorTitle"_s, -1);
    CalFont = store.read(u"CalFont"_s, u"MS Shell DLG 2,9"_s);
}

void Settings::writeTo(desk::IniStore& store) const
{
    store.select(section);
    for (const Switch& one : switches)
        if (one.isSaved)
            store.writeNumber(QString::fromLatin1(one.key), this->*one.value);
    store.write(u"HolidayFile"_s, HolidayFile);
    for (size_t list = 0; list < 2; ++list)
        store.writeNumber(currentFormatKeys[list], int(formats[list].current));
    store.writePlace(placeKeys, place);
    store.write(u"BGcolorMain"_s, desk::hexNumber(BGcolorMain));
    store.write(u"BGcolorTitle"_s, desk::hexNumber(BGcolorTitle));
    store.write(u"CalFont"_s, CalFont);
}

} // namespace calendar
