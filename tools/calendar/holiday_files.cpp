#include "tools/calendar/holiday_files.h"

#include "platform/dates/user_dates.h"
#include "platform/files/originals.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"
#include "platform/text/marked_text.h"

#include <algorithm>

namespace calendar {
namespace {

constexpr int mostFiles = 32;
const QString extension = u".ann"_s;

} // namespace

HolidayFiles::HolidayFiles(const QString& folder, const QString& switchedOn) : folder_(folder)
{
    for (const QString& file : files::ownAndOriginals(folder, u'*' + extension).mid(0, mostFiles))
        names_ += file.chopped(extension.size());
    const QStringList wanted = switchedOn.split(u';');
    for (int file = 0; file < names_.size(); ++file)
        if (wanted.contains(names_[file], Qt::CaseInsensitive))
            toggle(file);
}

void HolidayFiles::toggle(int file, bool alone)
{
    if (alone)
        std::erase_if(on_, [file](const auto& other) { return other.first != file; });
    else if (on_.erase(file))
        return;
    if (const auto bytes = files::readWhole(files::ownOrOriginal(folder_ + u'/' + names_[file] + extension)))
        on_[file] = readHolidays(text::decodeMarked(*bytes).text);
}

QStringList HolidayFiles::namesOn() const
{
    QStringList names;
    for (const auto& [file, entries] : on_)
        names += names_[file];
    return names;
}

std::vector<Holiday> HolidayFiles::in(int year) const
{
    std::vector<Holiday> all;
    for (const auto& [file, entries] : on_)
        std::ranges::move(holidaysIn(entries, year), std::back_inserter(all));
    return all;
}

HolidayFiles::List HolidayFiles::list(int year, int month) const
{
    List list{dates::formatDate({year, std::max(month, 1), 1}, month == 0 ? u"yyyy"_s : u"MMMM yyyy"_s), {}};
    if (on_.size() == 1)
        list.heading += u" - "_s + namesOn().first();
    for (const Holiday& holiday : in(year))
        if (month == 0 || holiday.date.month() == month)
            list.lines.push_back({holiday.date, holiday.date.toString(u"MM/dd  ") + holiday.text});
    std::ranges::sort(list.lines, {}, &Holiday::text);
    return list;
}

} // namespace calendar
