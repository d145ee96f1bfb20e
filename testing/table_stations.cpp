#include "testing/table_stations.h"

#include "platform/tables/batch.h"
#include "platform/tables/engine/key.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "testing/failing_disk.h"
#include "testing/table_items.h"

#include <QDeadlineTimer>
#include <QProcess>
#include <QThread>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <random>

using namespace tables;
using namespace items;

namespace stations {

namespace {

constexpr FieldSpec purseFields[] = {{MERVO_, Number, 7}, {ULAZ1_, Number, 17, 2}, {OPIS_, Text, 40}};
constexpr IndexSpec purseIndexes[] = {{"PURSE.NTX", "STR(MERVO_,7)"}};
constexpr TableLayout purses{"PURSE.DBF", purseFields, purseIndexes};
constexpr int MachinesAtFirst = 400;
constexpr qint64 AllMoney = 2 * MachinesAtFirst * 1000;

// Fields at the front, in the middle and at the end of a row say the same number, so that a torn row shows.
void setNumber(Row& row, int number)
{
    row.set(ROBS_, QString::number(number % 100000).rightJustified(5, u'0'));
    row.set(DAT1_, firstDay.addDays(number % 1000));
    row.set(OPIS_, QString::number(number));
    (void)row.setWhole({"GAME_"}, number);
    (void)row.setWhole(MERVO_, number);
}

bool isWhole(const Row& row)
{
    const qint64 number = row.whole(MERVO_);
    return row.text(OPIS_).toLongLong() == number && row.whole({"GAME_"}) == number
           && row.text(ROBS_).toLongLong() == number % 100000 && row.date(DAT1_) == firstDay.addDays(number % 1000);
}

std::string wrongOrder(const Table& table, const char* expression, bool descending, int attempts = 50)
{
    const KeyExpression key = KeyExpression::parse(expression, *table.structure()).value();
    for (int attempt = 0; attempt < attempts; ++attempt) {
        const quint64 number = table.changeNumber();
        std::vector<std::pair<QByteArray, RecordNumber>> rows;
        table.forEach([&](const Row& row) {
            rows.emplace_back(key.of(row.bytes().constData()), row.record());
            return true;
        });
        std::ranges::sort(rows, [&](const auto& a, const auto& b) {
            return a.first == b.first ? a.second < b.second : (a.first < b.first) != descending;
        });
        const std::vector<RecordNumber> records = table.orderBy(expression, descending).records();
        if (table.changeNumber() != number)
            continue; // somebody wrote meanwhile
        return std::ranges::equal(rows, records, {}, &std::pair<QByteArray, RecordNumber>::second)
                   ? std::string()
                   : std::string("order of ") + expression;
    }
    return {};
}

std::string wrongRow(const Table& table)
{
    std::string wrong;
    table.forEach([&](const Row& row) {
        if (!isWhole(row))
            wrong = "row " + std::to_string(row.record()) + " is torn: " + row.bytes().toStdString();
        return wrong.empty();
    });
    return wrong;
}

class Station {
public:
    Station(const QString& folder, unsigned seed) : folder_(folder), random_(seed) {}

    std::string doSomething()
    {
        if (!items_.isOpen() || below(50) == 0)
            items_ = Table(folder_, layoutOfTwo);
        if (!purses_.isOpen() || below(50) == 0)
            purses_ = Table(folder_, purses);
        if (!items_ || !purses_)
            return complain(items_ ? purses_.result() : items_.result(), "open");
        const int what = below(100);
        return what < 40 ? storeRow() : what < 70 ? moveMoney() : what < 85 ? appendRow() : what < 99 ? look() : pack();
    }

private:
    int below(int end) { return std::uniform_int_distribution<int>(0, end - 1)(random_); }
    RecordNumber anyOf(const Table& table) { return RecordNumber(1 + below(int(table.count()))); }

    // To find something held is all in a day's work.
    static std::string complain(const Result& result, const char* where)
    {
        if (result || result == Outcome::Held || result == Outcome::Changed)
            return {};
        return std::string(where) + ": " + result.detail().toStdString() + " " + std::to_string(int(result.outcome()));
    }

    std::string storeRow()
    {
        Row row = items_.row(anyOf(items_));
        if (!isWhole(row))
            return "torn row: " + row.bytes().toStdString();
        setNumber(row, below(1'000'000));
        return complain(items_.store(row), "store");
    }

    std::string moveMoney()
    {
        const RowLock itemLock = items_.lock(anyOf(items_)), purseLock = purses_.lock(anyOf(purses_));
        if (!itemLock || !purseLock)
            return {};
        Row item = items_.row(itemLock.record()), purse = purses_.row(purseLock.record());
        const int amount = below(100) - 50;
        (void)item.setWhole(ULAZ1_, item.whole(ULAZ1_) + amount);
        (void)purse.setWhole(ULAZ1_, purse.whole(ULAZ1_) - amount);
        Batch batch(folder_);
        batch.store(items_, item);
        batch.store(purses_, purse);
        Row note = items_.blank();
        setNumber(note, below(1'000'000));
        batch.append(items_, note);
        return complain(batch.commit(), "batch");
    }

    std::string appendRow()
    {
        Row row = items_.blank();
        setNumber(row, below(1'000'000));
        return complain(items_.append(row), "append");
    }

    std::string look()
    {
        if (const std::string wrong = wrongRow(items_); !wrong.empty())
            return wrong;
        ownOrder_ = items_.orderBy(OwnKey); // lives on, and follows what happens meanwhile
        return wrongOrder(items_, below(2) == 0 ? OwnKey : "ROBS_+DTOS(DAT1_)", false, 5);
    }

    std::string pack()
    {
        items_ = Table(folder_, layoutOfTwo, Access::Exclusive);
        if (!items_)
            return complain(items_.result(), "exclusive open");
        int left = 0;
        const Result result = tables::pack(items_, [&](const Row& row) {
            return row.whole(ULAZ1_) == 0 && ++left % 2 == 0; // only rows without money may go
        });
        items_ = Table();
        return complain(result, "pack");
    }

    static constexpr const char* OwnKey = "OPIS_+ROBS_";

    QString folder_;
    std::mt19937 random_;
    Order ownOrder_;
    Table items_;
    Table purses_;
};

} // namespace

void makeFolder(const QString& folder)
{
    for (const TableLayout& layout : {layoutOfTwo, purses}) {
        Result result = createTable(folder, layout);
        Table table(folder, layout);
        Batch batch(folder);
        for (int number = 1; number <= MachinesAtFirst; ++number) {
            Row row = table.blank();
            if (&layout.fields.front() == &items::fields[0])
                setNumber(row, number);
            else
                (void)row.setWhole(MERVO_, number);
            (void)row.setWhole(ULAZ1_, 1000);
            batch.append(table, row);
        }
        if (result)
            result = batch.commit();
        if (!result)
            throw std::runtime_error(result.detail().toStdString());
    }
}

void work(const QString& folder, unsigned seed)
{
    Station station(folder, seed);
    for (;;)
        if (const std::string wrong = station.doSomething(); !wrong.empty()) {
            std::fprintf(stderr, "station %u: %s\n", seed, wrong.c_str());
            std::exit(1);
        }
}

void workWithoutPause(const QString& folder)
{
    Table items(folder, layoutOfTwo);
    const QDeadlineTimer end(15'000);
    for (int number = 0; items && !end.hasExpired(); ++number) {
        Row row = items.row(1);
        setNumber(row, number % 1'000'000);
        if (!items.store(row))
            std::exit(1);
    }
    std::exit(0);
}

std::string whatIsWrong(const QString& folder)
{
    const Table items(folder, layoutOfTwo), purse(folder, purses);
    if (!items || !purse)
        return "cannot open: " + (items ? purse : items).result().detail().toStdString();
    for (const auto& wrong : {wrongRow(items), wrongOrder(items, "ROBS_+DTOS(DAT1_)", false),
                              wrongOrder(items, "DTOS(DAT1_)", true), wrongOrder(purse, "STR(MERVO_,7)", false)})
        if (!wrong.empty())
            return wrong;
    for (;;) {
        const quint64 numbers = items.changeNumber() + purse.changeNumber();
        qint64 money = 0;
        const auto add = [&](const Row& row) {
            money += row.whole(ULAZ1_);
            return true;
        };
        items.forEach(add);
        purse.forEach(add);
        if (items.changeNumber() + purse.changeNumber() == numbers)
            return money == AllMoney ? std::string() : "money: " + std::to_string(money);
    }
}

std::string killStations(const QString& program, const QString& folder, int kills, unsigned seed)
{
    std::mt19937 random(seed);
    std::vector<std::unique_ptr<QProcess>> working(3);
    const auto start = [&](std::unique_ptr<QProcess>& station) {
        station = std::make_unique<QProcess>();
        station->setProcessChannelMode(QProcess::ForwardedChannels);
        station->start(program, {u"work"_s, folder, QString::number(random())});
        return station->waitForStarted();
    };
    for (auto& station : working)
        if (!start(station))
            return "cannot start " + program.toStdString();
    for (int kill = 0; kill < kills; ++kill) {
        QThread::usleep(random() % 40'000);
        auto& station = working[random() % working.size()];
        if (station->state() == QProcess::NotRunning || station->waitForFinished(0))
            return "a station ended by itself";
        station->kill();
        station->waitForFinished();
        if (kill % 10 == 9) // now and then all of them, as when the power fails
            for (auto& other : working) {
                other->kill();
                other->waitForFinished();
            }
        if (const std::string wrong = whatIsWrong(folder); !wrong.empty())
            return "after kill " + std::to_string(kill + 1) + " of seed " + std::to_string(seed) + ": " + wrong;
        for (auto& other : working)
            if (other->state() == QProcess::NotRunning)
                start(other);
    }
    for (auto& station : working)
        station->kill();
    for (auto& station : working)
        station->waitForFinished();
    return whatIsWrong(folder);
}

std::string cutPower(int cuts, unsigned seed)
{
    std::mt19937 random(seed);
    FailingDisk disk;
    Storage* const before = useStorage(&disk);
    const QString folder = u"data"_s;
    makeFolder(folder);
    std::string wrong;
    for (int cut = 0; cut < cuts && wrong.empty(); ++cut) {
        disk.troubleAt(1 + int(random() % 2000), FailingDisk::Trouble::Stop);
        {
            Station station(folder, unsigned(random()));
            try {
                while (!disk.wasReached() && wrong.empty())
                    wrong = station.doSomething();
            } catch (const ReadFailure&) {
            }
            if (disk.wasReached())
                wrong.clear(); // he only saw that the power was gone
        }
        disk.restartAfterPowerCut(unsigned(random()));
        if (wrong.empty())
            wrong = whatIsWrong(folder);
        if (!wrong.empty())
            wrong = "cut " + std::to_string(cut + 1) + " of seed " + std::to_string(seed) + ": " + wrong;
    }
    useStorage(before);
    return wrong;
}

} // namespace stations
