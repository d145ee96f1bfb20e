// Calendar.ini, where it lies, and the formats in which dates are copied.
#pragma once

#include "tools/desk/folders.h"
#include "tools/desk/ini_store.h"

#include <QDateTime>

namespace calendar {

QString dataFolder(const QStringList& arguments, const QString& programFolder, const QString& currentFolder);
QString settingsFile(const QString& folder);

// One of the two lists: the first for the selected day, the second for the present moment.
struct CopyFormats {
    std::array<QString, 10> pictures; // an empty one is not offered
    size_t current = 0;
};
QString formatMoment(const QDateTime& moment, const QString& picture); // "dd.MM.[ HH:mm] ddd": the time in brackets

bool renameOlderKeys(desk::IniStore& store); // true = there were some

struct Settings {
    Settings(desk::IniStore& store, const desk::Folders& folders);
    void writeTo(desk::IniStore& store) const;

    bool XPstyle; // the user's font and title colour apply
    QString Language;
    QString Holidir;
    QString HolidayFile;
    QString LaunchExternal;
    bool HandButtons;
    bool HideToday;
    bool DayInTitle;
    std::array<CopyFormats, 2> formats;
    QRect place; // not that of the full year
    int MaxButtonWidth;
    bool withButtons;
    bool AlwaysOnTop;
    bool StartFullYear;
    int StartPrevious;
    bool CloseWhenCopy;
    bool WeekNumbers;
    int FullYearRows;
    int FirstDOW;
    bool SystemTray;
    bool NewTrayMode;
    int BGcolorMain; // 0xBBGGRR; -1 = the suite's
    int BGcolorTitle;
    QString CalFont;
};

} // namespace calendar
