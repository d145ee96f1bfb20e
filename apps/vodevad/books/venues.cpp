#include "apps/vodevad/books/venues.h"

#include "platform/text/literals.h"

#include <algorithm>

namespace books {

using namespace database;
using tables::Row;

const Grouping byCityVenueAndCompany{"MESTO_+OBJEKAT_+JMBR_+ROBN_", {MESTO_, OBJEKAT_, JMBR_}};

bool forEachVenue(const tables::Table& machines, const Grouping& grouping,
                  const std::function<bool(const Rows&)>& write)
{
    Rows venue;
    for (const tables::RecordNumber record : machines.orderBy(grouping.key).records()) {
        const Row machine = machines.row(record);
        const auto differs = [&](Field field) { return machine.stored(field) != venue.front().stored(field); };
        if (!venue.empty() && std::ranges::any_of(grouping.fields, differs) && !write(std::exchange(venue, {})))
            return false;
        venue.push_back(machine);
    }
    return venue.empty() || write(venue);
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
