#include "apps/package/readings/open_package.h"

#include "apps/package/edition/package_files.h"
#include "apps/package/readings/reading.h"
#include "platform/tables/batch.h"
#include "platform/tables/maintenance.h"
#include "platform/text/clock.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/item_calculation.h"

#include <QFileInfo>
#include <QHash>

namespace package {

using namespace database;
using tables::RecordNumber;
using tables::Result;
using tables::Row;

namespace {

constexpr const char* byVenueAndUnit = "OBJEKAT_+MESTO_+ROBS_+DTOS(DAT1_)";

// Whether the next reading is counted from it. The company's own always is, also where its zeros are meant.
bool isCounted(const accounts::CountedValues& before, const Row& reading)
{
    return isCompanyRow(reading) || !accounts::isUnfilled(before, accounts::CountedValues::of(reading));
}

// All readings of one machine, by date.
void calculate(std::vector<Row>& readings)
{
    accounts::CountedValues before;
    for (Row& reading : readings) {
        if (!isCompanyRow(reading))
            accounts::OBRACUNAJ_JEDNU_STAVKU(before, reading);
        if (isCounted(before, reading))
            before = accounts::CountedValues::of(reading);
    }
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
    case Extract::Venue: return order_.range({row.text(OBJEKAT_)});
    case Extract::City: return table_.orderBy("MESTO_+OBJEKAT_+ROBS_+DTOS(DAT1_)").range({row.text(MESTO_)});
    case Extract::Company: return table_.orderBy("JMBR_+OBJEKAT_+MESTO_+ROBS_+DTOS(DAT1_)").range({row.text(JMBR_)});
    case Extract::Unit: return table_.orderBy("ROBS_+OBJEKAT_+MESTO_+DTOS(DAT1_)").range({row.text(ROBS_)});
    }
    return {};
}

tables::Order OpenPackage::orderOf(const Row& row) const
{
    return order_.range({row.text(OBJEKAT_), row.text(MESTO_), row.text(ROBS_)});
}

std::vector<Row> OpenPackage::readingsOf(const Row& row) const
{
    std::vector<Row> readings;
    table_.forEach(orderOf(row), [&](const Row& reading) {
        readings.push_back(reading);
        return true;
    });
    return readings;
}

Row OpenPackage::readingBefore(const Row& reading) const
{
    Row before;
    for (const Row& row : readingsOf(reading)) {
        if (row.record() == reading.record())
            break;
        if (isCounted(accounts::CountedValues::of(before), row))
            before = row;
    }
    return before;
}

RecordNumber OpenPackage::lastReading(const Row& row) const
{
    return orderOf(row).last();
}

Result OpenPackage::addReading(const Row& row)
{
    tables::Batch batch(folder());
    batch.append(table_, newReading(table_.row(lastReading(row)), text::now()));
    return batch.commit();
}

Result OpenPackage::save(RecordNumber record, const Row& typed)
{
    std::vector<Row> readings = readingsOf(table_.row(record));
    std::ranges::find(readings, record, &Row::record)->copyFrom(typed);
    std::ranges::sort(readings, {}, accounts::placeOf); // its date may be another one
    calculate(readings);

    tables::Batch batch(folder());
    for (const Row& reading : readings)
        if (reading.bytes() != table_.row(reading.record()).bytes())
            batch.store(table_, reading);
    return batch.commit();
}

Result OpenPackage::remove(RecordNumber record)
{
    std::vector<Row> left = readingsOf(table_.row(record));
    std::erase_if(left, [&](const Row& reading) { return reading.record() == record; });
    calculate(left);
    return tables::rewrite(table_, [&](Row& row) {
        if (const auto calculated = std::ranges::find(left, row.record(), &Row::record); calculated != left.end())
            row.copyFrom(*calculated);
        return row.record() != record;
    });
}

std::vector<Row> readingsToFill(const tables::Table& package)
{
    std::vector<Row> begun;
    QHash<QString, accounts::CountedValues> before; // by machine
    package.forEach(package.orderBy(byVenueAndUnit), [&](const Row& row) {
        accounts::CountedValues& last = before[row.text(ROBS_)];
        if (isCounted(last, row))
            last = accounts::CountedValues::of(row);
        else
            begun.push_back(row);
        return true;
    });
    return begun;
}

} // namespace package
