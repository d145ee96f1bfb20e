#include "apps/package/prints/venue_protocol.h"

#include "shared/protocol/protocol.h"
#include "shared/settings/period.h"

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
        rows.push_back(protocol::workRow(*first, accounts::ZBIROVI_ZA_RACUN_APARATA({first, end})));
        first = end;
    }
    return rows;
}

QString numberOf(const protocol::Place& venue, const Row& lastMachine)
{
    const QDate reading = lastMachine.date(DAT1_);
    const int month = int(lastMachine.whole(MESEC_));
    return protocol::venueNumber(venue, month, settings::billingYear(reading, month));
}

} // namespace

void COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT(const ListedRows& listed)
{
    const QString form = protocol::templateFor(protocol::Scope::Venue);
    if (!reports::canRun(form))
        return;
    std::vector<protocol::WorkRow> rows = rowsOfMachines(listed.newReadings({OBJEKAT_, MESTO_, JMBR_}));
    if (rows.empty()) {
        boxes::C_GRESKA(u"NO DATA\rNo new reading of counter in object"_s, u"STOP"_s);
        return;
    }
    const protocol::Place venue = protocol::Place::of(listed.current);
    const QString number = numberOf(venue, rows.back().row);
    const QDate read = rows.back().row.date(DAT1_);
    protocol::REPORT_PROTOCOL_INDEX(rows);
    protocol::Heading heading = protocol::askHeading(number, {read, read});
    if (heading.number.trimmed().isEmpty())
        heading.number = number;
    protocol::show(form, protocol::RADNADBF(rows), venue, heading);
}

} // namespace package
