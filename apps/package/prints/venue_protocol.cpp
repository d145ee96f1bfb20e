#include "apps/package/prints/venue_protocol.h"

#include "apps/package/exchange/worker_package.h"
#include "apps/package/readings/open_package.h"
#include "apps/package/readings/sent_readings.h"
#include "platform/text/numbers.h"
#include "shared/protocol/protocol.h"
#include "shared/settings/period.h"

#include <map>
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

// The year first, so that the later month is the greater one.
std::pair<int, int> billOf(const Row& reading)
{
    const int month = int(reading.whole(MESEC_));
    return {settings::billingYear(reading.date(DAT1_), month), month};
}

// A machine that was read again from the same state, or from an earlier one, has the money of both in the later
// reading. The date alone doesn't tell: the office may have corrected that of the first one since it was sent.
bool holds(const Row& later, const Row& reading)
{
    const auto from = [](const Row& row, tables::Field counter, tables::Field played) {
        return text::subtract(row.hundredths(counter), row.hundredths(played));
    };
    const auto start = [&](const Row& row) { return std::pair(row.date(DAT0_), from(row, ULAZ1_, ULAZ1d_)); };
    const bool isFromBefore = later.date(DAT0_) < reading.date(DAT1_)
                              && (from(later, ULAZ1_, ULAZ1d_) < reading.hundredths(ULAZ1_)
                                  || from(later, IZLA1_, IZLA1d_) < reading.hundredths(IZLA1_));
    return reading.text(ROBS_) == later.text(ROBS_) && (isFromBefore || start(later) == start(reading));
}

void addLater(std::vector<Row>& readings, const Row& reading)
{
    std::erase_if(readings, [&](const Row& before) { return holds(reading, before); });
    readings.push_back(reading);
}

qint64 profitOf(std::span<const Row> readings)
{
    return accounts::ZBIROVI_ZA_RACUN_APARATA(readings).N_PROFIT;
}

// Profit and machines; nothing where there is no money. The office may have corrected it since.
void name(QStringList& texts, const QString& text, const std::vector<Row>& readings)
{
    QStringList machines;
    for (const Row& reading : readings)
        if (profitOf({&reading, 1}) != 0)
            machines << reading.text(ROBS_);
    machines.removeDuplicates();
    if (!machines.isEmpty())
        texts << text.arg(text::pictured(profitOf(readings), 2, u"9,999,999,999,999.99").trimmed(),
                          machines.join(u", "));
}

constexpr std::initializer_list<tables::Field> sameVenue = {OBJEKAT_, MESTO_, JMBR_};

// For the paper, so that nobody takes a part for the whole, or pays once more what an earlier bill had: what else was
// read for this month, and what is not sent yet.
QString otherReadings(const ListedRows& listed, const std::vector<Row>& onPaper, QDate day)
{
    const std::pair<int, int> bill = billOf(onPaper.front());
    std::vector<Row> with;
    std::map<std::pair<int, int>, std::vector<Row>> without; // by month
    const auto isOnPaper = [&](const Row& reading) {
        return std::ranges::any_of(onPaper, [&](const Row& later) { return holds(later, reading); });
    };
    const QDate longBefore = QDate(bill.first, bill.second, 1).addMonths(-6); // no reading is further from its month
    for (const auto& [sent, package] : readingsInPackages(longBefore)) {
        if (isOnPaper(sent))
            addLater(with, sent);
        else if (billOf(sent) == bill && listed.isBesideCurrent(sent, sameVenue))
            addLater(without[bill], sent);
    }
    listed.table.forEach([&](const Row& row) {
        if (isCompanyRow(row) || !listed.isBesideCurrent(row, sameVenue))
            return true;
        // Each row of the list has money of its own, whichever was read first.
        if (std::ranges::find(onPaper, row.record(), &Row::record) == onPaper.end())
            addLater(without[billOf(row)], row);
        else if (row.date(DAT1_) < day)
            addLater(with, row);
        return true;
    });

    QStringList texts;
    name(texts,
         u"WITH earlier readings that an earlier bill may hold - SA ranijim čitanjima koja su možda na ranijem računu: "
         u"%1 (%2)"_s,
         with);
    for (const auto& [month, readings] : without)
        name(texts,
             u"WITHOUT other readings of %1, as entered - BEZ drugih čitanja za %1, kako su upisana: %2 (%3)"_s.arg(
                 u"%1/%2"_s.arg(month.second).arg(month.first)),
             readings);
    return texts.join(u"; ");
}

} // namespace

void COMPANY_PACKAGE_PROTOCOL_FOR_OBJECT(const ListedRows& listed)
{
    const QString form = protocol::templateFor(protocol::Scope::Venue);
    if (!reports::canRun(form))
        return;
    std::vector<Row> readings = listed.newReadings(sameVenue);
    if (readings.empty()) {
        boxes::C_GRESKA(u"NO DATA\rNo new reading of counter in object\r \r"
                        "What was sent has left the list: print the bill before you send.\r"
                        "Now the office can print it.\r \r"
                        "Što je poslato nije više na spisku: štampajte račun pre slanja.\r"
                        "Sada ga može štampati firma."_s,
                        u"STOP"_s);
        return;
    }
    std::vector<Row> toFill = readingsToFill(listed.table);
    std::erase_if(toFill, [&](const Row& row) { return !listed.isBesideCurrent(row, sameVenue); });
    if (!hasAllCounters(toFill, u"NO BILL", u"Bill for object"))
        return;

    const std::pair<int, int> bill = std::ranges::max(readings | std::views::transform(billOf));
    std::erase_if(readings, [&](const Row& row) { return billOf(row) != bill; });
    const QDate day =
        std::ranges::max(readings | std::views::transform([](const Row& row) { return row.date(DAT1_); }));
    std::vector<protocol::WorkRow> rows = rowsOfMachines(readings);
    protocol::REPORT_PROTOCOL_INDEX(rows);
    const protocol::Place venue = protocol::Place::of(listed.current);
    const QString number = protocol::venueNumber(venue, bill.second, bill.first);
    protocol::Heading heading = protocol::askHeading(number, {day, day});
    if (heading.number.trimmed().isEmpty())
        heading.number = number;
    protocol::show(form, protocol::RADNADBF(rows), venue, heading, otherReadings(listed, readings, day));
}

} // namespace package
