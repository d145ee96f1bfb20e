#include "tools/reminder/rows.h"

#include "platform/dates/user_dates.h"
#include "platform/text/literals.h"

#include <algorithm>

namespace reminder {

Rows rowsOf(const std::vector<ReminderEntry>& entries, Day today, Day historyStart, View view, Order order)
{
    Rows rows;
    for (const ReminderEntry& entry : entries)
        for (Occurrence& occurrence : occurrencesOf(entry, today))
            if (isKept(occurrence, historyStart) && occurrence.isShown(view, today))
                rows.push_back(std::move(occurrence));

    std::ranges::stable_sort(rows, [order](const Occurrence& one, const Occurrence& other) {
        const auto byText = [&] { return one.entry.Text.compare(other.entry.Text, Qt::CaseInsensitive); };
        const int first = order.by == Order::Text    ? byText()
                          : order.by == Order::Group ? one.entry.GroupMark.compare(other.entry.GroupMark)
                                                     : 0;
        if (first != 0)
            return order.isDescending ? first > 0 : first < 0;
        return one.day != other.day ? one.day < other.day : byText() < 0;
    });
    return rows;
}

QString daysText(const Occurrence& row, Day today, const Settings& settings)
{
    if (row.day == today)
        return settings.TodayMarker;
    const QString days = QString::number(row.day - today);
    return row.isInAdvance(today) ? QString(settings.AdvanceMarker).replace(u'$', days) : days;
}

QString exportText(const Rows& rows, Day today, const Settings& settings)
{
    QString file;
    for (const Occurrence& row : rows) {
        const QDate date = desk::dateOf(row.day);
        file += QStringList{dates::formatDate(date, u"ddd"_s), dates::formatDate(date, settings.DateFormat),
                            QString::number(row.day - today), row.text(), row.entry.LaunchText}
                    .join(u';')
                + u"\r\n"_s;
    }
    return file;
}

int alarmOf(const Rows& rows, Day today)
{
    int highest = -1;
    for (const Occurrence& row : rows)
        if (row.isAlert(today))
            highest = std::max(highest, row.entry.Sound);
    return highest;
}

int findRow(const Rows& rows, const QString& words, int selected)
{
    const int count = int(rows.size());
    for (int tried = 1; tried <= count; ++tried)
        if (const int row = (selected + tried) % count;
            rows[size_t(row)].entry.Text.contains(words, Qt::CaseInsensitive))
            return row;
    return -1;
}

} // namespace reminder
