// Account items in a table of ours.
#include "benchmarks/item.h"
#include "platform/tables/batch.h"
#include "platform/tables/maintenance.h"
#include "shared/database/layouts.h"

#include <stdexcept>

namespace {

using namespace tables;

void check(const Result& result)
{
    if (!result)
        throw std::runtime_error(result.detail().toStdString());
}

class ItemsInTable : public Items {
public:
    explicit ItemsInTable(const QString& folder) : folder_(folder)
    {
        check(createTable(folder, database::APT));
        open(Access::Shared);
    }

    void buildIndex() override
    {
        open(Access::Exclusive);
        check(rebuildIndexes(table_));
        open(Access::Shared);
    }

    qint64 seek(const std::vector<Item>& wanted) override
    {
        const Order order = table_.orderBy("ROBS_+DTOS(DAT1_)");
        qint64 sum = 0;
        for (const Item& item : wanted)
            sum += order.seek({item.machine, item.date});
        return sum;
    }

    void appendEach(const std::vector<Item>& items) override
    {
        Row row = table_.blank();
        for (const Item& item : items) {
            fill(row, item);
            check(table_.append(row));
        }
        open(Access::Shared);
    }

    void appendTogether(const std::vector<Item>& items) override
    {
        Batch batch(folder_);
        Row row = table_.blank();
        for (const Item& item : items) {
            fill(row, item);
            batch.append(table_, row);
        }
        check(batch.commit());
    }

    qint64 readAll() override
    {
        qint64 sum = 0;
        table_.forEach([&](const Row& row) {
            sum +=
                row.text(database::ROBS_).size() + row.date(database::DAT1_).day() + row.text(database::OPIS_).size();
            for (const Field field : counterFields)
                sum += row.hundredths(field);
            return true;
        });
        return sum;
    }

private:
    void open(Access access)
    {
        if (table_)
            check(table_.close());
        table_ = Table(folder_, database::APT, access);
        check(table_.result());
    }

    static void fill(Row& row, const Item& item)
    {
        row.set(database::ROBS_, item.machine);
        row.set(database::DAT1_, item.date);
        row.set(database::OPIS_, item.type);
        for (size_t i = 0; i < counterFields.size(); ++i)
            if (!row.setHundredths(counterFields[i], item.counters[i]))
                throw std::runtime_error("counter too large");
    }

    QString folder_;
    Table table_;
};

} // namespace

std::unique_ptr<Items> itemsInTable(const QString& folder)
{
    return std::make_unique<ItemsInTable>(folder);
}
