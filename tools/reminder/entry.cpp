#include "tools/reminder/entry.h"

#include "tools/desk/ini_store.h"

#include <algorithm>

namespace reminder {
namespace {

using desk::leadingNumber;

Day dayFromField(QStringView field)
{
    return desk::dayOf(
        {leadingNumber(field.mid(0, 4)), leadingNumber(field.mid(5, 2)), leadingNumber(field.mid(8, 2))});
}

QString fieldOf(Day day)
{
    const QDate date = desk::dateOf(day);
    return day == 0 ? QString() : QString::asprintf("%04d.%02d.%02d", date.year(), date.month(), date.day());
}

QString emptyIf(int number, int none)
{
    return number == none ? QString() : QString::number(number);
}

} // namespace

const RepeatStep* ReminderEntry::step() const
{
    const auto* const found = std::ranges::find(repeatSteps, RepeatUnit, &RepeatStep::unit);
    return RepeatCount > 0 && found != std::end(repeatSteps) ? found : nullptr;
}

std::optional<ReminderEntry> entryFromLine(const QString& line)
{
    QStringList fields = line.split(u';');
    fields.resize(11);
    ReminderEntry entry{.BaseDate = dayFromField(fields[0]),
                        .RepeatCount = std::clamp(leadingNumber(fields[1]), 0, largestCount),
                        .RepeatUnit = fields[2].isEmpty() ? QChar(u' ') : fields[2].at(0),
                        .Sound = fields[4].isEmpty() ? 1 : std::clamp(leadingNumber(fields[4]), 0, 2),
                        .GroupMark = fields[10],
                        .Text = fields[3],
                        .LaunchText = fields[9],
                        .DoneUntil = dayFromField(fields[5]),
                        .AdvanceDays = std::clamp(leadingNumber(fields[6]), 0, largestCount)};
    if (entry.BaseDate == 0)
        return std::nullopt;
    if (fields[7].size() == 1 && fields[7] >= u"0" && fields[7] <= u"6") {
        entry.Weekday = fields[7].toInt();
        const int week = leadingNumber(fields[8]);
        entry.WeekOfMonth = week >= 1 && week <= 5 ? week : 1;
    }
    return entry;
}

QString lineOf(const ReminderEntry& entry)
{
    QStringList fields = {fieldOf(entry.BaseDate),       QString::number(entry.RepeatCount),
                          QString(entry.RepeatUnit),     asField(entry.Text),
                          QString::number(entry.Sound),  fieldOf(entry.DoneUntil),
                          emptyIf(entry.AdvanceDays, 0), emptyIf(entry.Weekday, -1),
                          emptyIf(entry.WeekOfMonth, 0), asField(entry.LaunchText)};
    if (!entry.GroupMark.isEmpty())
        fields += asField(entry.GroupMark);
    return fields.join(u';');
}

QString asField(QString text)
{
    return text.replace(u';', u',').replace(u'\r', u' ').replace(u'\n', u' ').replace(QChar(0), u' ');
}

} // namespace reminder
