// The holiday files of a folder, and the holidays of those that are switched on.
#pragma once

#include "tools/calendar/holiday_rules.h"

#include <QStringList>

#include <map>

namespace calendar {

class HolidayFiles {
public:
    HolidayFiles(const QString& folder, const QString& switchedOn); // names, parted by ";"

    const QStringList& names() const { return names_; } // without the extension
    bool isOn(int file) const { return on_.contains(file); }
    void toggle(int file, bool alone = false); // one that cannot be read stays off
    QStringList namesOn() const;

    std::vector<Holiday> in(int year) const;

    struct List {
        QString heading;
        std::vector<Holiday> lines; // "05/01  Praznik rada", sorted
    };
    List list(int year, int month = 0) const; // 0 = the whole year

private:
    QString folder_;
    QStringList names_;
    std::map<int, std::vector<HolidayEntry>> on_;
};

} // namespace calendar
