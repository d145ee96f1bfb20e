#include "apps/package/prints/venue_protocol.h"

#include "platform/boxes/boxes.h"
#include "shared/accounts/account/account_totals.h"
#include "shared/protocol/protocol.h"
#include "shared/settings/period.h"

#include <algorithm>
#include <ranges>

namespace package {

using namespace database;
using tables::Row;

namespace {

// The readings of one venue stand in the order of the machines.
std::vector<protocol::WorkRow> rowsOfMachines(const std::vector<Row>& readings)
{
    std::vector<protocol::WorkRow> rows;
    for (auto first = readings.begin(); first != readings.end();) {
        const auto end =
            std::find_if(first, readings.end(), [&](const Row& row) { return row.text(ROBS_) != first->text(ROBS_); });
        rows.push_back(protocol::workRow(*first, accounts::ZBIROVI_ZA_RACUN_APARATA({first, end}, true)));
        first = end;
    }
    return rows;
}

// The year first, so that the later month is the greater one.
std::pair<int, int> billOf(const Row& reading)
{
    const int month = int(reading.whole(MESEC_));
    return {settings::billingYear(reading.date(DAT1_), month), month};
}

} // namespace

void COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT(const ListedRows& listed)
{
    const QString form = protocol::templateFor(protocol::Scope::Venue);
    if (!reports::canRun(form))
        return;
    std::vector<Row> readings = listed.newReadings(Venues::Current);
    if (readings.empty()) {
        boxes::C_GRESKA(u"NO DATA\rNo new reading of counter in object"_s, u"STOP"_s);
        return;
    }
    const std::pair<int, int> bill = std::ranges::max(readings | std::views::transform(billOf));
    std::erase_if(readings, [&](const Row& row) { return billOf(row) != bill; });
    const QDate day =
        std::ranges::max(readings | std::views::transform([](const Row& row) { return row.date(DAT1_); }));
    std::vector<protocol::WorkRow> rows = rowsOfMachines(readings);
    protocol::REPORT_PROTOCOL_INDEX(rows);
    const protocol::Place venue = protocol::Place::of(listed.current);
    const protocol::Heading heading =
        protocol::askHeading(protocol::venueNumber(venue, bill.second, bill.first), {day, day});
    protocol::show(form, protocol::RADNADBF(rows), venue, heading);
}

} // namespace package
