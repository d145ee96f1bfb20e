#include "shared/accounts/write_back.h"

#include "shared/accounts/item_record.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <algorithm>

namespace accounts {

using namespace database;
using tables::Row;

namespace {

QSet<QString> numbersIn(const tables::Table& table, Field field)
{
    QSet<QString> numbers;
    table.forEach([&](const Row& row) {
        numbers += companyOfItems(row.text(field));
        return true;
    });
    return numbers;
}

} // namespace

std::vector<Row> itemsOf(const tables::Table& archive, const QString& machine)
{
    std::vector<Row> rows;
    archive.forEach(archive.orderBy(byCodeAndReading).range({machine}), [&](const Row& row) {
        rows.push_back(row);
        return true;
    });
    return rows;
}

ChangedNumbers::ChangedNumbers(const QString& folder)
    : machines_(folder, APS, tables::Access::Reading), companies_(folder, APFIR, tables::Access::Reading)
{
}

void ChangedNumbers::follow(const tables::Table& archive, const QString& machine, std::span<Row> readings)
{
    const QString now = companyOfItems(machines_.row(machines_.orderBy(byCode).seek({machine})).text(JMBR_));
    for (Row& reading : readings) {
        const QString number = reading.text(VEZA_).trimmed();
        if (number.isEmpty() || now.isEmpty() || number == now)
            continue;
        if (!ofCompanies_) {
            ofCompanies_ = numbersIn(companies_, FMBR_);
            ofMachines_ = numbersIn(machines_, JMBR_);
        }
        const auto hasIt = [&](const Row& item) { return item.text(VEZA_).trimmed() == number; };
        if (ofCompanies_->contains(now) && !ofCompanies_->contains(number) && !ofMachines_.contains(number)
            && std::ranges::none_of(itemsOf(archive, machine), hasIt))
            reading.set(VEZA_, now);
    }
}

} // namespace accounts
