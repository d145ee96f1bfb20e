// The lines of a holiday file, and the dates that they give in a year.
#pragma once

#include <QDate>
#include <QString>

#include <vector>

namespace calendar {

struct HolidayEntry {
    enum Rule { Plain, Easter, WeekdayFrom, Observed }; // "12/25", "E-2", "5/25#1", "7/4?6"
    Rule rule = Plain;
    int year = 0; // 0 = every year
    int month = 0;
    int day = 0;
    int weekday = 0;          // 0 = Sunday
    int offset = 0;           // days
    bool isLastOfRun = false; // of Observed entries for one day
    QString text = {};
};

struct Holiday {
    QDate date;
    QString text;
};

std::vector<HolidayEntry> readHolidays(const QString& holidayFile); // its content
std::vector<Holiday> holidaysIn(const std::vector<HolidayEntry>& entries, int year);
QDate easterSunday(int year); // of the Gregorian calendar

} // namespace calendar
