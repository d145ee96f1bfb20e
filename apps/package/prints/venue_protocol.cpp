#include "apps/package/prints/venue_protocol.h"

#include "platform/files/folder_list.h"
#include "platform/text/numbers.h"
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

settings::BillingMonth monthOf(const Row& lastMachine)
{
    const int month = int(lastMachine.whole(MESEC_));
    return {month, settings::billingYear(lastMachine.date(DAT1_), month)};
}

// The worker's readings of this venue and month that have left his list: his folder keeps a copy of each package.
std::vector<Row> readingsInPackages(const protocol::Place& venue, settings::BillingMonth bill)
{
    const settings::Period month = settings::periodOfBill(bill);
    const QDate earliest = month.from.addMonths(-6); // no reading is further from its billing month
    std::vector<Row> readings;
    for (const files::FolderFile& file : files::folderList(packageFolder(), u"*.INC"_s)) {
        if (file.date < earliest)
            continue;
        const tables::Table package(packageFolder() + u'\\' + file.name, tables::Access::Reading);
        if (!checkLayout(package, SOLVAR_I))
            continue;
        package.forEach([&](const Row& row) {
            if (settings::itemInPeriod(month, row.date(DAT1_), int(row.whole(MESEC_)))
                && protocol::Place::of(row) == venue)
                readings.push_back(row);
            return true;
        });
    }
    std::ranges::stable_sort(readings, {}, [](const Row& row) { return std::pair(row.date(DAT1_), row.text(SAT1_)); });
    return readings;
}

// Those whose money the paper does not hold. A machine that was read again from the same state, or from an earlier one,
// has it in its later reading.
std::vector<Row> leftOut(const std::vector<Row>& earlier, const std::vector<Row>& onPaper)
{
    const auto start = [](const Row& reading) {
        return std::pair(reading.date(DAT0_), text::subtract(reading.hundredths(ULAZ1_), reading.hundredths(ULAZ1d_)));
    };
    std::vector<Row> left;
    const auto dropThoseIn = [&](const Row& later) {
        std::erase_if(left, [&](const Row& reading) {
            return reading.text(ROBS_) == later.text(ROBS_) && start(later) <= start(reading);
        });
    };
    for (const Row& reading : earlier) {
        dropThoseIn(reading);
        left.push_back(reading);
    }
    std::ranges::for_each(onPaper, dropThoseIn);
    return left;
}

// For the paper, so that nobody takes a part for the whole; empty when nothing is missing. The office may have
// corrected them since.
QString missingText(const std::vector<Row>& readings)
{
    QStringList machines;
    for (const Row& reading : readings)
        machines << reading.text(ROBS_);
    machines.removeDuplicates();
    return machines.isEmpty()
               ? QString()
               : u"WITHOUT earlier readings of this month, as entered - BEZ ranijih čitanja ovog meseca, kako su upisana: %1 (%2)"_s
                     .arg(text::pictured(accounts::ZBIROVI_ZA_RACUN_APARATA(readings).N_PROFIT, 2,
                                         u"9,999,999,999,999.99")
                              .trimmed(),
                          machines.join(u", "));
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
    protocol::show(form, protocol::RADNADBF(rows), venue, heading,
                   missingText(leftOut(readingsInPackages(venue, bill), readings)));
}

} // namespace package
