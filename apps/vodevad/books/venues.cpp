#include "apps/vodevad/books/venues.h"

#include "platform/text/literals.h"
#include "shared/database/widths.h"

#include <algorithm>
#include <unordered_map>

namespace books {

using namespace database;
using tables::Row;

bool forEachVenue(const tables::Table& machines, const char* order, const std::function<bool(const Rows&)>& write)
{
    std::vector<Rows> venues;
    std::unordered_map<QString, size_t> places; // by venueKey()
    machines.forEach(machines.orderBy(order), [&](const Row& machine) {
        const auto [place, isNew] = places.try_emplace(venueKey(machine), venues.size());
        if (isNew)
            venues.emplace_back();
        venues[place->second].push_back(machine);
        return true;
    });
    return std::ranges::all_of(venues, write);
}

void venueHead(files::TextReport& report, const Rows& venue)
{
    const auto name = [&](Field field) { return venue.front().text(field).trimmed(); };
    report.line(u" ");
    report.line(u"COMPANY/FIRM     = "_s + name(FIRMA_));
    report.line(u"OBJECT/HALL/ROOM = %1 - %2 - %3"_s.arg(name(OBJEKAT_), name(MESTO_), name(ADRESA_)));
}

void venueFoot(files::TextReport& report, const Rows& venue)
{
    const QString total = u"TOTAL FOR OBJECT: "_s + venue.front().wholeText(OBJEKAT_);
    report.line(QString::number(venue.size()).leftJustified(5) + u' ' + total.leftJustified(60));
    report.line();
    report.line(u" ");
}

} // namespace books
