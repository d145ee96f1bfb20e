#include "apps/package/prints/venue_protocol.h"

#include "apps/package/exchange/messages.h"
#include "apps/package/exchange/worker_package.h"
#include "apps/package/readings/open_package.h"
#include "platform/text/numbers.h"
#include "shared/accounts/account/account_rules.h"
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
        rows.push_back(protocol::workRow(*first, accounts::ZBIROVI_ZA_RACUN_APARATA({first, end})));
        first = end;
    }
    return rows;
}

// A machine that has come from another company has no percentages until somebody enters them. Where no machine has any,
// the firm works without them.
bool hasPercentages(const ListedRows& listed, const std::vector<Row>& readings, const QString& title)
{
    const auto has = [](const Row& row) { return row.hundredths(PROC0_) != 0 || row.hundredths(PROC1_) != 0; };
    std::vector<Row> without;
    std::ranges::copy_if(readings, std::back_inserter(without), [&](const Row& reading) {
        return !has(reading) && accounts::isBilled(accounts::ItemValues::of(reading));
    });
    return without.empty() || !tables::Cursor(listed.table).locate(has)
           || confirmRisk(u"Readings without TAX AND RENT:;%1; ;The bill has 0 % for them.;"
                          "Račun za njih ima 0 %."_s.arg(machinesOf(without)),
                          title, u"Print");
}

// The year first, so that the later month is the greater one.
std::pair<int, int> billOf(const Row& reading)
{
    const int month = int(reading.whole(MESEC_));
    return {settings::billingYear(reading.date(DAT1_), month), month};
}

// So that nobody takes the paper for all that was read.
QString notOnBill(const std::vector<Row>& earlier)
{
    const qint64 profit = accounts::ZBIROVI_ZA_RACUN_APARATA(earlier).N_PROFIT;
    return profit == 0 ? QString()
                       : u"Without earlier months - Bez ranijih: "_s
                             + text::pictured(profit, 2, u"9,999,999,999,999.99").trimmed();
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
    std::vector<Row> toFill = readingsToFill(listed.table);
    std::erase_if(toFill, [&](const Row& row) { return !listed.isInCurrentVenue(row); });
    const QString title = u"Bill for object"_s;
    if (!hasAllCounters(toFill, u"NO BILL", title))
        return;

    const std::pair<int, int> bill = std::ranges::max(readings | std::views::transform(billOf));
    const auto onBill = std::ranges::stable_partition(readings, [&](const Row& row) { return billOf(row) != bill; });
    const std::vector<Row> earlier(readings.begin(), onBill.begin());
    readings.erase(readings.begin(), onBill.begin());
    if (!hasPercentages(listed, readings, title))
        return;
    const QDate day =
        std::ranges::max(readings | std::views::transform([](const Row& row) { return row.date(DAT1_); }));
    std::vector<protocol::WorkRow> rows = rowsOfMachines(readings);
    protocol::REPORT_PROTOCOL_INDEX(rows);
    const protocol::Place venue = protocol::Place::of(listed.current);
    const protocol::Heading heading =
        protocol::askHeading(protocol::venueNumber(venue, bill.second, bill.first), {day, day});
    protocol::show(form, protocol::RADNADBF(rows), venue, heading, notOnBill(earlier));
}

} // namespace package
