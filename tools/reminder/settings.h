// Reminder.ini and the command line.
#pragma once

#include "tools/desk/days.h"
#include "tools/desk/folders.h"
#include "tools/desk/ini_store.h"

#include <QMap>
#include <QRect>

#include <array>

namespace reminder {

struct CommandLine {
    bool isCheck = false; // show nothing unless there are alerts
    bool isTopmost = false;
    bool isFurtherCopy = false;
    QString dataFolder = {};
};
CommandLine readCommandLine(const QStringList& arguments, const QString& currentFolder);

struct Settings {
    Settings(desk::IniStore& store, const QString& dataFolder, desk::Day today);
    void writeTo(desk::IniStore& store, const QString& dataFolder) const;

    void runsOn(desk::Day today);
    desk::Day historyStart() const;

    QString DateFormat;
    Qt::Alignment DateAlign;
    QString AdvanceMarker; // "$" stands for the days
    QString TodayMarker;
    int MinHistory;
    desk::Day Last, BeforeLast; // days on which the program ran
    bool AllowPast;

    QMap<QString, QString> Launch; // programs by keyword in lower case

    QString Language;
    bool KeepList;
    QString SoundFile; // a full path
    int BGcolor;       // 0xBBGGRR; -1 = the suite's
    QString ListFont;
    bool SysTray;
    QRect place;
    std::array<int, 5> Cols;
    QString reminderlist;
    bool StartAlertListAll;
    QString CalendarPath; // likewise
    bool Calendar;        // is open

    struct {
        QRect place;
        int firstDOW;
        bool WeekNumbers;
        QString Font;
    } builtInCalendar;
};

} // namespace reminder
