#include "tools/reminder/occurrences.h"

#include "platform/text/literals.h"

#include <algorithm>

namespace reminder {
namespace {

Day dayInMonth(const ReminderEntry& entry, int monthsAfterBase)
{
    const QDate date = desk::dateOf(entry.BaseDate).addMonths(monthsAfterBase); // a shorter month gives its last day
    if (entry.Weekday < 0)
        return desk::dayOf(date);
    const QDate first(date.year(), date.month(), 1);
    const int later = (entry.Weekday - (first.dayOfWeek() - 1) + 7) % 7 + 7 * (entry.WeekOfMonth - 1);
    return desk::dayOf(first.addDays(later < first.daysInMonth() ? later : later - 7));
}

} // namespace

bool Occurrence::isShown(View view, Day today) const
{
    switch (view) {
    case View::History: return day < today;
    case View::Full: return day >= today || !isChecked();
    case View::Alerts: break;
    }
    return isAlert(today);
}

QString Occurrence::text() const
{
    if (!entry.Text.contains(u'$'))
        return entry.Text;
    return QString(entry.Text)
        .replace(u"$n"_s, QString::number(number))
        .replace(u"$u"_s, QString::number(number * entry.RepeatCount))
        .replace(u"$d"_s, QString::number(day - entry.BaseDate))
        .replace(u"$w"_s, QString::number((day - entry.BaseDate) / 7));
}

std::vector<Occurrence> occurrencesOf(const ReminderEntry& entry, Day today)
{
    const RepeatStep* const one = entry.step();
    if (!one)
        return {{entry.BaseDate, 0, entry}};
    const bool byDays = one->days != 0;
    const int step = entry.RepeatCount * (byDays ? one->days : one->months);
    const auto dayOfNumber = [&](int n) { return byDays ? entry.BaseDate + n * step : dayInMonth(entry, n * step); };

    const Day from = std::max(today, entry.BaseDate);
    const QDate base = desk::dateOf(entry.BaseDate), start = desk::dateOf(from);
    int next =
        (byDays ? from - entry.BaseDate : 12 * (start.year() - base.year()) + start.month() - base.month()) / step;
    while (dayOfNumber(next) < from)
        ++next;

    std::vector<Occurrence> found = {{dayOfNumber(next), next, entry}};
    if (const Day previous = dayOfNumber(next - 1); previous >= entry.BaseDate)
        found.push_back({previous, next - 1, entry});
    return found;
}

bool isKept(const Occurrence& occurrence, Day historyStart)
{
    return occurrence.day > historyStart
           || (!occurrence.isChecked() && (!occurrence.entry.repeats() || occurrence.entry.DoneUntil != 0));
}

bool isOver(const ReminderEntry& entry, Day historyStart)
{
    return !entry.repeats() && !isKept({entry.BaseDate, 0, entry}, historyStart);
}

Day doneUntilAfterChecking(const Occurrence& occurrence, bool checked)
{
    return checked ? std::max(occurrence.entry.DoneUntil, occurrence.day)
                   : std::min(occurrence.entry.DoneUntil, occurrence.day - 1);
}

} // namespace reminder
