#include "tools/reminder/settings.h"

#include "platform/dates/user_dates.h"
#include "platform/text/literals.h"

#include <algorithm>

namespace reminder {
namespace {

const QString plainFont = u"MS Shell DLG 2,8"_s;

QString withoutQuotes(const QString& value)
{
    return value.startsWith(u'"') ? value.mid(1, value.size() - 2) : value;
}

QString usableMarker(const QString& marker)
{
    if (marker.isEmpty())
        return u">$<"_s;
    return marker.contains(u'$') ? marker : marker.left(1) + u'$' + marker.right(1);
}

// A file in the data folder goes wherever that goes.
QString stored(const QString& file, const QString& dataFolder)
{
    const bool isInside = file.startsWith(dataFolder + u'/', Qt::CaseInsensitive);
    return isInside ? file.sliced(dataFolder.size() + 1) : file;
}

std::array<int, 5> columnWidths(const QString& value)
{
    std::array<int, 5> widths;
    for (int column = 0; column < 5; ++column)
        widths[size_t(column)] = std::clamp(desk::leadingNumber(value.section(u';', column, column)), 0, 10'000);
    if (widths[4] == 0) // from before there were group marks
        widths[4] = std::exchange(widths[3], 25);
    return widths;
}

} // namespace

CommandLine readCommandLine(const QStringList& arguments, const QString& currentFolder)
{
    CommandLine line{.dataFolder = currentFolder};
    for (const QString& argument : arguments) {
        line.isCheck |= argument == u"?" || argument == u"/?";
        line.isTopmost |= argument == u"/?";
        line.isFurtherCopy |= argument == u"!";
        if (const QString folder = desk::namedFolder(argument, currentFolder); !folder.isEmpty())
            line.dataFolder = folder;
    }
    return line;
}

Settings::Settings(desk::IniStore& store, const QString& dataFolder, desk::Day today)
{
    store.select(u"Date"_s);
    DateFormat = store.read(u"DateFormat"_s);
    if (DateFormat.isEmpty())
        DateFormat = dates::withWholeYear(dates::shortDatePicture());
    const QString align = store.read(u"DateAlign"_s).left(1).toUpper();
    DateAlign = align == u"L" ? Qt::AlignLeft : align == u"R" ? Qt::AlignRight : Qt::AlignHCenter;
    AdvanceMarker = usableMarker(withoutQuotes(store.read(u"AdvanceMarker"_s)));
    TodayMarker = withoutQuotes(store.read(u"TodayMarker"_s));
    MinHistory = std::max(0, store.readNumber(u"MinHistory"_s, 7));
    Last = std::max(1, store.readNumber(u"Last"_s, today));
    BeforeLast = std::max(0, store.readNumber(u"BeforeLast"_s, Last - 1));
    AllowPast = store.readNumber(u"AllowPast"_s);

    store.select(u"Launch"_s);
    for (const QString& keyword : store.read(u"?"_s).split(u';', Qt::SkipEmptyParts))
        Launch[keyword.toLower()] = store.read(keyword);

    store.select(u"Main"_s);
    Language = store.read(u"Language"_s);
    KeepList = store.readNumber(u"KeepList"_s);
    SoundFile = desk::fullPath(store.read(u"SoundFile"_s), dataFolder);
    BGcolor = store.readNumber(u"BGcolor"_s, -1);
    ListFont = store.read(u"ListFont"_s, plainFont);
    SysTray = store.readNumber(u"SysTray"_s);
    place = store.readPlace({u"WinX"_s, u"WinY"_s, u"Width"_s, u"Height"_s}, {0, 0, 600, 400});
    Cols = columnWidths(store.read(u"Cols"_s, u"50;90;40;25;395"_s));
    reminderlist = store.read(u"reminderlist"_s);
    StartAlertListAll = store.readNumber(u"StartAlertListAll"_s);
    CalendarPath = desk::fullPath(store.read(u"CalendarPath"_s), dataFolder);
    Calendar = store.readNumber(u"Calendar"_s);

    store.select(u"Calendar"_s);
    builtInCalendar = {.place = store.readPlace({u"WinX"_s, u"WinY"_s, u"WinW"_s, u"WinH"_s}, {0, 0, 220, 200}),
                       .firstDOW = store.readNumber(u"firstDOW"_s, -1),
                       .WeekNumbers = store.readNumber(u"WeekNumbers"_s) != 0,
                       .Font = store.read(u"Font"_s, plainFont)};
}

void Settings::writeTo(desk::IniStore& store, const QString& dataFolder) const
{
    store.select(u"Date"_s);
    store.write(u"DateFormat"_s, DateFormat);
    store.write(u"AdvanceMarker"_s, u'"' + AdvanceMarker + u'"');
    store.writeNumber(u"MinHistory"_s, MinHistory);
    store.writeNumber(u"Last"_s, Last);
    store.writeNumber(u"BeforeLast"_s, BeforeLast);
    store.remove(u"chm"_s);

    store.select(u"Main"_s);
    store.write(u"SoundFile"_s, stored(SoundFile, dataFolder));
    store.write(u"BGcolor"_s, desk::hexNumber(BGcolor));
    store.write(u"ListFont"_s, ListFont);
    store.writeNumber(u"SysTray"_s, SysTray);
    store.writePlace({u"WinX"_s, u"WinY"_s, u"Width"_s, u"Height"_s}, place);
    QString widths;
    for (const int width : Cols)
        widths += QString::number(width) + u';';
    store.write(u"Cols"_s, widths);
    if (!CalendarPath.isEmpty())
        store.write(u"CalendarPath"_s, stored(CalendarPath, dataFolder));
    store.writeNumber(u"Calendar"_s, Calendar);

    store.select(u"Calendar"_s);
    store.writePlace({u"WinX"_s, u"WinY"_s, u"WinW"_s, u"WinH"_s}, builtInCalendar.place);
    store.writeNumber(u"WeekNumbers"_s, builtInCalendar.WeekNumbers);
    store.write(u"Font"_s, builtInCalendar.Font);
    store.remove(u"Show"_s);
}

void Settings::runsOn(desk::Day today)
{
    if (Last != today)
        BeforeLast = std::exchange(Last, today);
}

desk::Day Settings::historyStart() const
{
    return BeforeLast - MinHistory;
}

} // namespace reminder
