#include "tools/calendar/holiday_rules.h"

#include "tools/desk/ini_store.h"

#include <algorithm>

namespace calendar {
namespace {

using desk::leadingNumber;

HolidayEntry entryOf(const QString& rule)
{
    if (rule.startsWith(u'E'))
        return {.rule = HolidayEntry::Easter, .offset = leadingNumber(rule.sliced(1))};
    HolidayEntry entry;
    QStringList parts = rule.split(u'/');
    if (leadingNumber(parts[0]) >= 1601)
        entry.year = leadingNumber(parts.takeFirst());
    entry.month = leadingNumber(parts.value(0));

    QString rest = parts.value(1).trimmed();
    entry.day = leadingNumber(rest);
    rest.remove(0, std::find_if_not(rest.cbegin(), rest.cend(), [](QChar c) { return c.isDigit(); }) - rest.cbegin());
    if (rest.startsWith(u'#') || rest.startsWith(u'?')) {
        entry.rule = rest.startsWith(u'#') ? HolidayEntry::WeekdayFrom : HolidayEntry::Observed;
        entry.weekday = leadingNumber(rest.mid(1, 1));
        rest.remove(0, 2);
    }
    entry.offset = leadingNumber(rest);
    if (entry.rule == HolidayEntry::Observed && entry.offset == 0)
        entry.offset = entry.weekday == 6 ? -1 : entry.weekday == 0 ? 1 : 0; // away from the weekend
    return entry;
}

bool isOneRun(const HolidayEntry& one, const HolidayEntry& other)
{
    return one.rule == HolidayEntry::Observed && other.rule == HolidayEntry::Observed && one.month == other.month
           && one.day == other.day;
}

QDate dateIn(const HolidayEntry& entry, int year)
{
    QDate date(year, entry.month, entry.day);
    switch (entry.rule) {
    case HolidayEntry::Plain: break;
    case HolidayEntry::Easter: date = easterSunday(year); break;
    case HolidayEntry::WeekdayFrom:
        if (!date.isValid() || entry.weekday > 6)
            return {};
        date.setDate(year, entry.month, std::min(entry.day, date.daysInMonth() - 6));
        date = date.addDays((entry.weekday - date.dayOfWeek() + 7) % 7);
        break;
    case HolidayEntry::Observed:
        if (date.dayOfWeek() % 7 != entry.weekday || entry.offset == 0)
            return entry.isLastOfRun ? date : QDate();
    }
    return date.addDays(entry.offset);
}

} // namespace

std::vector<HolidayEntry> readHolidays(const QString& holidayFile)
{
    std::vector<HolidayEntry> entries;
    for (const QString& line : desk::trimmedLines(holidayFile)) {
        if (line.isEmpty() || line.startsWith(u';'))
            continue;
        HolidayEntry entry = entryOf(line.section(u';', 0, 0).trimmed().toUpper());
        entry.text = line.section(u';', 1, 1).trimmed();
        entry.isLastOfRun = true;
        if (!entries.empty() && isOneRun(entries.back(), entry))
            entries.back().isLastOfRun = false;
        entries.push_back(entry);
    }
    return entries;
}

std::vector<Holiday> holidaysIn(const std::vector<HolidayEntry>& entries, int year)
{
    std::vector<Holiday> holidays;
    const HolidayEntry* applied = nullptr;
    for (const HolidayEntry& entry : entries) {
        if ((entry.year != 0 && entry.year != year) || (applied && isOneRun(*applied, entry)))
            continue;
        const QDate date = dateIn(entry, year);
        applied = date.isValid() ? &entry : nullptr;
        if (date.year() == year)
            holidays.push_back({date, entry.text});
    }
    return holidays;
}

QDate easterSunday(int year)
{
    // The full moon repeats every 19 years; centuries shift it by their dropped leap days and by the moon's drift.
    const int golden = year % 19, century = year / 100;
    int fullMoon = (19 * golden + 15 + century - century / 4 - (8 * century + 13) / 25) % 30;
    if (fullMoon == 29 || (fullMoon == 28 && golden > 10))
        --fullMoon;
    const QDate date = QDate(year, 3, 21).addDays(fullMoon);
    return date.addDays(7 - date.dayOfWeek() % 7);
}

} // namespace calendar
