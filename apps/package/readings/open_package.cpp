#include "apps/package/readings/open_package.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/readings/reading.h"
#include "platform/tables/batch.h"
#include "platform/tables/maintenance.h"
#include "platform/text/clock.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/account/unfilled_readings.h"
#include "shared/accounts/packages/received_readings.h"
#include "shared/accounts/reading/operation_types.h"

#include <QFileInfo>

namespace package {

using namespace database;
using tables::RecordNumber;
using tables::Result;
using tables::Row;

namespace {

constexpr const char* byVenueAndUnit = "OBJEKAT_+MESTO_+ROBS_+DTOS(DAT1_)";
constexpr const char* byCompanyAndVenue = "JMBR_+OBJEKAT_+MESTO_+ROBS_+DTOS(DAT1_)";

void markOwnPercentages(const Row& before, Row& reading)
{
    const auto percentages = [](const Row& row) { return std::pair(row.hundredths(PROC0_), row.hundredths(PROC1_)); };
    const bool areSame = percentages(reading) == percentages(before);
    reading.set(STAT_, areSame ? QStringView() : accounts::ownPercentages);
    reading.set(DATOTP_, areSame ? before.date(DATOTP_) : reading.date(DAT1_));
}

// Each from the one before it that has its counters, the first from `previous`.
void calculate(const Row& previous, std::vector<Row>& readings)
{
    accounts::CountedFrom from(accounts::CountedValues::of(previous));
    const Row* before = &previous;
    for (Row& reading : readings) {
        if (!isCompanyRow(reading)) {
            accounts::OBRACUNAJ_JEDNU_STAVKU(from.of(reading), reading);
            markOwnPercentages(*before, reading);
        }
        if (from.pass(accounts::CountedValues::of(reading)))
            before = &reading;
    }
}

// Also where IN or OUT was left out, unless the machine counts only the other one. Where somebody has picked the
// operation, he means the 0.
bool lacksCounters(const Row& before, const Row& reading)
{
    const auto has = [](const Row& row) { return std::pair(row.whole(ULAZ1_) != 0, row.whole(IZLA1_) != 0); };
    const bool isOneMissing = has(reading) != std::pair(true, true) && has(reading) != has(before);
    return (reading.text(OPIS_) == accounts::newReadingKind && isOneMissing)
           || accounts::isUnfilled(accounts::CountedValues::of(before), accounts::CountedValues::of(reading));
}

} // namespace

OpenPackage::OpenPackage(const QString& file)
    : table_(file, tables::Access::Exclusive), result_(checkLayout(table_, SOLVAR))
{
    if (result_)
        order_ = table_.orderBy(byVenueAndUnit);
}

QString OpenPackage::folder() const
{
    return QFileInfo(table_.file()).path();
}

tables::Order OpenPackage::extract(Extract what, const Row& row) const
{
    switch (what) {
    case Extract::Venue: // its bill tells it apart from others of its name in the same way
        return table_.orderBy(byCompanyAndVenue).range({row.text(JMBR_), row.text(OBJEKAT_), row.text(MESTO_)});
    case Extract::City: return table_.orderBy("MESTO_+OBJEKAT_+ROBS_+DTOS(DAT1_)").range({row.text(MESTO_)});
    case Extract::Company: return table_.orderBy(byCompanyAndVenue).range({row.text(JMBR_)});
    case Extract::Unit: return table_.orderBy("ROBS_+OBJEKAT_+MESTO_+DTOS(DAT1_)").range({row.text(ROBS_)});
    }
    return {};
}

tables::Order OpenPackage::readingsOfUnit(const Row& row) const
{
    return order_.range({row.text(OBJEKAT_), row.text(MESTO_), row.text(ROBS_)});
}

Row OpenPackage::readingBefore(const Row& reading) const
{
    const tables::Order unit = readingsOfUnit(reading);
    Row before; // the company's own is the one to count from, also where its zeros are meant
    for (RecordNumber record = unit.first(); record != 0 && record != reading.record(); record = unit.after(record)) {
        const Row row = table_.row(record);
        if (isCompanyRow(row)
            || !accounts::isUnfilled(accounts::CountedValues::of(before), accounts::CountedValues::of(row)))
            before = row;
    }
    return before;
}

std::vector<Row> OpenPackage::readingsAfter(const Row& reading) const
{
    const tables::Order unit = readingsOfUnit(reading);
    std::vector<Row> later;
    for (RecordNumber record = unit.after(reading.record()); record != 0; record = unit.after(record))
        later.push_back(table_.row(record));
    return later;
}

RecordNumber OpenPackage::lastReading(const Row& row) const
{
    return readingsOfUnit(row).last();
}

Result OpenPackage::addReading(const Row& row)
{
    Row last = table_.row(lastReading(row));
    if (!isCompanyRow(last) && accounts::endsUnfilled(table_, readingsOfUnit(row))) {
        setTime(last, readingBefore(last), text::now());
        return save(last.record(), last);
    }
    tables::Batch batch(folder());
    batch.append(table_, newReading(last, text::now()));
    return batch.commit();
}

Result OpenPackage::save(RecordNumber record, const Row& typed)
{
    const Row stored = table_.row(record);
    std::vector<Row> readings = readingsAfter(stored);
    readings.insert(readings.begin(), stored)->copyFrom(typed);
    calculate(readingBefore(stored), readings);

    tables::Batch batch(folder());
    for (const Row& reading : readings)
        if (reading.bytes() != table_.row(reading.record()).bytes())
            batch.store(table_, reading);
    return batch.commit();
}

Result OpenPackage::remove(RecordNumber record)
{
    const Row removed = table_.row(record);
    std::vector<Row> later = readingsAfter(removed);
    calculate(readingBefore(removed), later);
    return tables::rewrite(table_, [&](Row& row) {
        if (const auto calculated = std::ranges::find(later, row.record(), &Row::record); calculated != later.end())
            row.copyFrom(*calculated);
        return row.record() != record;
    });
}

std::vector<Row> readingsToFill(const tables::Table& package)
{
    std::vector<Row> readings;
    Row before; // of the same machine
    package.forEach(package.orderBy(byVenueAndUnit), [&](const Row& row) {
        if (row.markedDeleted())
            return true;
        if (before.text(ROBS_) != row.text(ROBS_))
            before = Row();
        if (isCompanyRow(row) || !lacksCounters(before, row))
            before = row;
        else
            readings.push_back(row);
        return true;
    });
    return readings;
}

} // namespace package
