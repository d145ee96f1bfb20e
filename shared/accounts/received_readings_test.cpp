#include "shared/accounts/received_readings.h"

#include "platform/text/literals.h"
#include "shared/accounts/item_calculation.h"
#include "shared/accounts/items_for_tests.h"
#include "shared/accounts/placed_readings.h"
#include "testing/firm.h"

#include <random>

using namespace accounts;
using namespace database;
using tables::Row;
using tables::Table;

namespace {

// One machine and its account.
struct Machine {
    ChangedNumbers& numbers;
    Table account = Table::inMemory(APT);
    QDate today = firstDay;
    qint64 in = 5000, out = 2000;
    QStringView kind = u"ZERO"; // of the next reading

    explicit Machine(ChangedNumbers& numbers) : numbers(numbers) { enterInOffice(); }

    Row read(const Row& before) const
    {
        Row row = account.blank();
        row.set(ROBS_, u"00012");
        row.set(DAT1_, today);
        row.set(OPIS_, kind);
        EXPECT_TRUE(row.setWhole(ULAZ1_, in) && row.setWhole(IZLA1_, out));
        OBRACUNAJ_JEDNU_STAVKU(ItemValues::of(before), row);
        return row;
    }
    Row last() const { return account.row(account.orderBy(byCodeAndReading).last()); }
    void enterInOffice()
    {
        Row row = read(last());
        EXPECT_TRUE(account.append(row));
    }
    void receive(const std::vector<Row>& sent)
    {
        Closing closing;
        EXPECT_TRUE(receiveReadings(account, u"00012"_s, sent, numbers, closing).isKnown);
        for (auto& [record, row] : closing.changed)
            EXPECT_TRUE(account.store(row));
        for (Row& row : closing.added)
            EXPECT_TRUE(account.append(row));
    }
    // What CALCULATION would leave as it is.
    bool isCalculated() const
    {
        ItemValues before;
        bool isSo = true;
        account.forEach(account.orderBy(byCodeAndReading), [&](const Row& row) {
            isSo = isSo && isCountedFrom(before, row);
            before = ItemValues::of(row);
            return true;
        });
        return isSo;
    }
    qint64 profit() const
    {
        qint64 sum = 0;
        account.forEach([&](const Row& row) {
            sum += row.whole(ZARA1_);
            return true;
        });
        return sum;
    }
};

struct Worker {
    Row from; // the last reading that he has
    std::vector<Row> readings;
};

} // namespace

TEST(ReceivedReadings, EveryCoinCountsOnceInWhateverOrderPackagesTravel)
{
    std::mt19937 random(20);
    const Firm firm;
    ChangedNumbers numbers(firm.path());
    for (int round = 0; round < 400; ++round) {
        SCOPED_TRACE(round);
        Machine machine(numbers);
        std::array workers{Worker{machine.last(), {}}, Worker{machine.last(), {}}};
        std::vector<std::vector<Row>> packages;
        Row formed = machine.last();
        const auto import = [&] {
            const auto package = packages.begin() + qsizetype(random() % packages.size());
            machine.receive(*package);
            if (random() % 4 != 0) // else it comes again
                packages.erase(package);
        };
        const bool isCleared = round % 2 == 1;
        for (int step = 0; step < 25; ++step) {
            machine.today = machine.today.addDays(random() % 3 == 0);
            machine.in += 1 + random() % 100;
            machine.out += random() % 60;
            machine.kind = u"PLAY";
            if (isCleared && random() % 8 == 0) {
                machine.in = machine.out = 0;
                machine.kind = u"CMC";
            }
            Worker& worker = workers[random() % 2];
            switch (random() % 6) {
            case 0: machine.enterInOffice(); break;
            case 1: formed = machine.last(); break;
            case 2: worker = {formed, {}}; [[fallthrough]]; // what he had not sent is lost
            case 3:
                worker.readings.push_back(machine.read(worker.from));
                worker.from = worker.readings.back();
                worker.from = Row(worker.from.structure(), 1, worker.from.bytes());
                break;
            case 4:
                if (!worker.readings.empty())
                    packages.push_back(std::exchange(worker, {formed, {}}).readings);
                break;
            case 5:
                if (!packages.empty())
                    import();
                break;
            }
        }
        while (!packages.empty())
            import();
        machine.in += 100;
        machine.enterInOffice();
        ASSERT_TRUE(machine.isCalculated());
        if (!isCleared)
            ASSERT_EQ(machine.profit(), machine.in - 5000 - (machine.out - 2000));
    }
}
