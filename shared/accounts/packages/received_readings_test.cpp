#include "shared/accounts/packages/received_readings.h"

#include "platform/tables/batch.h"
#include "platform/text/literals.h"
#include "shared/accounts/account/account_rules.h"
#include "shared/accounts/reading/items_for_tests.h"
#include "shared/accounts/steps/recalculation.h"
#include "testing/failing_disk.h"
#include "testing/typed_reading.h"

#include <random>

using namespace accounts;
using namespace database;
using tables::Row;
using tables::Table;

namespace {

// One machine and its account, into which the office types too.
struct Machine {
    const QString folder;
    QDate today = firstDay;
    qint64 in = 5000, out = 2000;
    QStringView kind = u"ZERO"; // of the next reading

    explicit Machine(const QString& folder) : folder(folder)
    {
        EXPECT_TRUE(tables::createTable(folder, APT));
        enterInOffice();
    }

    Table account() const { return {folder, APT}; }
    Row last() const
    {
        const Table table = account();
        return table.row(lastCounted(table, table.orderBy(byCodeAndReading)));
    }
    void read(Row& row) const
    {
        row.set(ROBS_, u"00012");
        row.set(DAT1_, today);
        row.set(OPIS_, kind);
        EXPECT_TRUE(row.setWhole(ULAZ1_, in) && row.setWhole(IZLA1_, out));
    }
    void enterInOffice()
    {
        AccountWorkCopy window({.folder = folder, .machine = u"00012"_s});
        EXPECT_TRUE(addReading(window, {}, [this](Row& row) { read(row); }));
    }
    void beginAndLeave() // New and Esc
    {
        AccountWorkCopy window({.folder = folder, .machine = u"00012"_s});
        EXPECT_TRUE(window.VRATI_RACUN_U_ARHIVU(window.add({.time = today.startOfDay()})));
    }
    void calculate()
    {
        AccountWorkCopy window({.folder = folder, .machine = u"00012"_s});
        EXPECT_TRUE(OBRACUNAJ_RACUN(window));
    }
    Received receive(const std::vector<Row>& sent)
    {
        Table table = account();
        const Received received = receiveReadings(readingsOf(table, u"00012"_s), sent, {}, u"1"_s);
        tables::Batch batch(folder);
        for (const Row& row : received.changed)
            batch.store(table, row);
        for (const Row& row : received.added)
            batch.append(table, row);
        EXPECT_TRUE(batch.commit());
        if (!received.isKnown)
            calculate(); // as the summary says
        return received;
    }

    // The profit of all readings. CALCULATION would change none of them.
    qint64 profit() const
    {
        const std::vector<Row> stored = readingsOf(account(), u"00012"_s);
        std::vector<Row> calculated = stored;
        calculateAll(calculated);
        qint64 sum = 0;
        for (size_t place = 0; place < stored.size(); ++place) {
            EXPECT_EQ(calculated[place].whole(ZARA1_), stored[place].whole(ZARA1_)) << place;
            sum += stored[place].whole(ZARA1_);
        }
        return sum;
    }
};

struct Worker {
    Row from; // the last reading that he has
    std::vector<Row> readings = {};

    void read(const Machine& machine)
    {
        Row row(from.structure(), 1, machine.account().blank().bytes());
        machine.read(row);
        OBRACUNAJ_JEDNU_STAVKU(ItemValues::of(from), row);
        readings.push_back(row);
        from = row;
    }
};

} // namespace

TEST(ReceivedReadings, EveryCoinCountsOnceInWhateverOrderPackagesTravel)
{
    tables::FailingDisk disk; // in memory
    tables::Storage* const realDisk = tables::useStorage(&disk);
    std::mt19937 random(20);
    for (int round = 0; round < 400 && !testing::Test::HasFailure(); ++round) {
        SCOPED_TRACE(round);
        Machine machine(QString::number(round));
        std::array workers{Worker{machine.last()}, Worker{machine.last()}};
        std::vector<std::vector<Row>> packages;
        Row formed = machine.last();
        const auto import = [&] {
            const auto package = packages.begin() + qsizetype(random() % packages.size());
            machine.receive(*package);
            if (random() % 4 != 0) // else it comes again
                packages.erase(package);
        };
        const bool isCleared = round % 2 == 1;
        for (int step = 0; step < 30; ++step) {
            machine.today = machine.today.addDays(random() % 3 == 0);
            machine.in += 1 + random() % 100;
            machine.out += random() % 60;
            machine.kind = u"PLAY";
            if (isCleared && random() % 8 == 0) {
                machine.in = machine.out = 0;
                machine.kind = u"CMC";
            }
            Worker& worker = workers[random() % 2];
            switch (random() % 10) {
            case 0: machine.beginAndLeave(); break;
            case 1: machine.enterInOffice(); break;
            case 2: formed = machine.last(); break;
            case 3: worker = {formed}; [[fallthrough]]; // what he had not sent is lost
            case 4: worker.read(machine); break;
            case 5:
                if (!worker.readings.empty())
                    packages.push_back(std::exchange(worker.readings, {})); // he goes on from his own last one
                break;
            case 6: machine.calculate(); break;
            default:
                if (!packages.empty())
                    import();
            }
        }
        while (!packages.empty())
            import();
        machine.in += 100;
        machine.enterInOffice();
        const qint64 profit = machine.profit();
        if (!isCleared) {
            EXPECT_EQ(profit, machine.in - 5000 - (machine.out - 2000));
        }
    }
    tables::useStorage(realDisk);
}

TEST(ReceivedReadings, AMemoryClearedBetweenTwoReadingsOfAnOpenAccountStandsBetweenThem)
{
    const TemporaryFolder folder;
    Machine machine(folder.path());
    Worker worker{machine.last()};
    const struct {
        qint64 in, out;
        QStringView kind;
    } readings[] = {{6000, 2400, u"PLAY"}, {0, 0, u"CMC"}, {300, 100, u"PLAY"}};
    for (const auto& [in, out, kind] : readings) {
        machine.in = in;
        machine.out = out;
        machine.kind = kind;
        if (in == 0)
            worker.read(machine);
        else
            machine.enterInOffice();
    }
    machine.receive(worker.readings);
    EXPECT_EQ(machine.profit(), 600 + 200);
    EXPECT_EQ(machine.last().whole(ULAZ1_), 300);
}

TEST(ReceivedReadings, AKnownReadingIsFoundBesideAnImpossibleDate)
{
    std::vector<Row> account;
    for (const char* day : {"20260201", "20260231", "20260305"}) {
        Row& row = account.emplace_back(tables::Structure::of(APT), tables::RecordNumber(account.size() + 1));
        row.setStored(DAT1_, day);
        ASSERT_TRUE(row.setWhole(ULAZ1_, row.record()));
    }
    EXPECT_TRUE(receiveReadings(account, {account.front()}, {}, u"1"_s).added.empty());
}
