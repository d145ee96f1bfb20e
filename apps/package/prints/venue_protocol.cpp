#include "apps/package/prints/venue_protocol.h"

#include "apps/package/readings/sent_readings.h"
#include "platform/text/numbers.h"
#include "shared/protocol/protocol.h"
#include "shared/settings/period.h"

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

settings::BillingMonth monthOf(const Row& lastMachine)
{
    const int month = int(lastMachine.whole(MESEC_));
    return {month, settings::billingYear(lastMachine.date(DAT1_), month)};
}

// A machine that was read again from the same state, or from an earlier one, has the money of both in the later
// reading.
bool holds(const Row& later, const Row& reading)
{
    const auto start = [](const Row& row) {
        return std::pair(row.date(DAT0_), text::subtract(row.hundredths(ULAZ1_), row.hundredths(ULAZ1d_)));
    };
    return reading.text(ROBS_) == later.text(ROBS_) && start(later) <= start(reading);
}

template <class Suits>
std::vector<Row> lastOnes(const std::vector<Row>& readings, Suits suits)
{
    std::vector<Row> last;
    for (const Row& reading : readings | std::views::filter(suits)) {
        std::erase_if(last, [&](const Row& before) { return holds(reading, before); });
        last.push_back(reading);
    }
    return last;
}

// Profit and machines; empty without readings. The office may have corrected them since.
QString named(QStringView text, const std::vector<Row>& readings)
{
    QStringList machines;
    for (const Row& reading : readings)
        machines << reading.text(ROBS_);
    machines.removeDuplicates();
    const qint64 profit = accounts::ZBIROVI_ZA_RACUN_APARATA(readings).N_PROFIT;
    return machines.isEmpty() ? QString()
                              : text.toString().arg(text::pictured(profit, 2, u"9,999,999,999,999.99").trimmed(),
                                                    machines.join(u", "));
}

// For the paper, so that nobody takes a part for the whole, or pays once more what an earlier bill had.
QString earlierReadings(const protocol::Place& venue, settings::BillingMonth bill, const std::vector<Row>& onPaper)
{
    const settings::Period month = settings::periodOfBill(bill);
    const std::vector<Row> sent = readingsInPackages(month.from.addMonths(-6)); // none is further from its month
    const auto isOnPaper = [&](const Row& reading) {
        return std::ranges::any_of(onPaper, [&](const Row& later) { return holds(later, reading); });
    };
    std::vector<Row> without = lastOnes(sent, [&](const Row& row) {
        return settings::itemInPeriod(month, row.date(DAT1_), int(row.whole(MESEC_)))
               && protocol::Place::of(row) == venue;
    });
    std::erase_if(without, isOnPaper);
    const std::vector<Row> with = lastOnes(sent, isOnPaper);
    QStringList texts = {
        named(
            u"WITH earlier readings that an earlier bill may hold - SA ranijim čitanjima koja su možda na ranijem računu: "
            u"%1 (%2)",
            with),
        named(u"WITHOUT earlier readings of this month, as entered - BEZ ranijih čitanja ovog meseca, kako su upisana: "
              u"%1 (%2)",
              without)};
    texts.removeAll(QString());
    return texts.join(u"; ");
}

} // namespace

void COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT(const ListedRows& listed)
{
    const QString form = protocol::templateFor(protocol::Scope::Venue);
    if (!reports::canRun(form))
        return;
    const std::vector<Row> readings = listed.newReadings({OBJEKAT_, MESTO_, JMBR_});
    std::vector<protocol::WorkRow> rows = rowsOfMachines(readings);
    if (rows.empty()) {
        boxes::C_GRESKA(u"NO DATA\rNo new reading of counter in object\r \r"
                        "What was sent has left the list: print the bill before you send.\r"
                        "Now the office can print it.\r \r"
                        "Što je poslato nije više na spisku: štampajte račun pre slanja.\r"
                        "Sada ga može štampati firma."_s,
                        u"STOP"_s);
        return;
    }
    const protocol::Place venue = protocol::Place::of(listed.current);
    const settings::BillingMonth bill = monthOf(rows.back().row);
    const QString number = protocol::venueNumber(venue, bill.month, bill.year);
    const QDate read = rows.back().row.date(DAT1_);
    protocol::REPORT_PROTOCOL_INDEX(rows);
    protocol::Heading heading = protocol::askHeading(number, {read, read});
    if (heading.number.trimmed().isEmpty())
        heading.number = number;
    protocol::show(form, protocol::RADNADBF(rows), venue, heading, earlierReadings(venue, bill, readings));
}

} // namespace package
