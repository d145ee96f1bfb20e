// Accounts that several stations edit, while others pack the table and write to it: every entry is there once, as the
// last one who changed it left it.
#include "platform/tables/batch.h"
#include "platform/text/literals.h"
#include "shared/accounts/account_rules.h"
#include "shared/accounts/item_calculation.h"
#include "shared/accounts/items_for_tests.h"
#include "shared/database/database.h"
#include "testing/account_station.h"
#include "testing/failing_disk.h"

#include <QCoreApplication>
#include <QProcess>
#include <QSet>

#include <map>

using namespace accounts;
using namespace database;
using tables::FailingDisk;
using tables::Row;
using tables::Table;
using Trouble = FailingDisk::Trouble;

namespace {

const QStringList machines = {"00001", "00002", "00003"};

std::vector<Row> rowsOf(const Table& table)
{
    std::vector<Row> rows;
    table.forEach([&](const Row& row) {
        rows.push_back(row);
        return true;
    });
    return rows;
}

void addItems(const QString& folder, std::mt19937& random, int count)
{
    Table table(folder, APT);
    tables::Batch batch(folder);
    for (; count > 0; --count) {
        Row row = table.blank();
        row.set(ROBS_, machines[random() % 3]);
        row.set(DAT1_, firstDay.addDays(random() % 60));
        row.set(SAT1_, QString::number(10000 + random() % 90000));
        row.set(VEZA_, QString::number(random() % 5));
        row.set(OPIS_, u"PLAY");
        EXPECT_TRUE(row.setWhole(ULAZ1_, random() % 100000) && row.setWhole(MISTERY1_, random() % 1'000'000'000));
        batch.append(table, row);
    }
    EXPECT_TRUE(batch.commit());
}

// The value of every field but the two that each work copy works out for itself.
QString valuesOf(const Row& row)
{
    QString values;
    for (const auto& column : row.structure()->columns())
        if (const Field field{column.name.constData()}; column.name != ZNAK_.name && column.name != MERVO_.name)
            values +=
                (column.type == tables::FieldType::Number ? QString::number(row.scaled(field, 2)) : row.text(field))
                + u'|';
    return values;
}

// What people know of an item: the texts one by one, the counters as a whole.
struct Known {
    std::array<QString, 6> texts;
    QString counters;
    Row counted; // the row that the counters come from

    static Known of(const Row& row)
    {
        Known known;
        std::ranges::transform(std::array{ROBS_, DAT1_, SAT1_, VEZA_, OPIS_, DAT3_}, known.texts.begin(),
                               [&](Field field) { return row.text(field); });
        known.counted = row;
        known.counters = row.text(DAT0_);
        for (const auto& column : row.structure()->columns())
            if (column.type == tables::FieldType::Number
                && !QByteArrayList({"MESEC_", "MIS_", "MIS1_", "MERVO_"}).contains(column.name))
                known.counters += u' ' + QString::number(row.scaled(Field{column.name.constData()}, 2));
        return known;
    }
    Row row() const
    {
        Row row = counted;
        row.setStored(DAT1_, texts[1].toLatin1());
        row.set(OPIS_, texts[4]);
        return row;
    }
    bool operator==(const Known& other) const { return texts == other.texts && counters == other.counters; }
};
void PrintTo(const Known& known, std::ostream* out)
{
    *out << "\n"
         << qPrintable(QStringList(known.texts.begin(), known.texts.end()).join(u'|') + u'|' + known.counters) << "\n";
}
using Accounts = std::map<qint64, Known>; // by the number that every item has in these tests

Accounts accountsOf(const Table& table)
{
    Accounts accounts;
    for (const Row& row : rowsOf(table)) {
        const bool isAlone = isDeadRow(row) || accounts.emplace(row.whole(MISTERY1_), Known::of(row)).second;
        EXPECT_TRUE(isAlone) << "an entry stands there twice";
    }
    return accounts;
}

// What a closing cannot know of itself.
struct Around {
    const Accounts& atOpening;
    const Accounts& inTheEnd;      // asked only for the order of readings of one day, and for what was appended
    tables::RecordNumber oldCount; // of the table before the closing
};

// An item counts anew when the reading before it is one that its own station has never seen. Nothing is counted from
// one without counters.
void recount(Accounts& accounts, const QString machine, const QSet<qint64>& added, const QSet<qint64>& typed,
             const Around& around)
{
    enum Seen { ByBoth, OnlyHere, OnlyThere };
    std::vector<std::tuple<QString, tables::RecordNumber, qint64, Seen>> readings;
    for (const auto& [item, known] : accounts) {
        const Known& placed = around.inTheEnd.contains(item) ? around.inTheEnd.at(item) : known;
        const Seen seen = added.contains(item) ? OnlyHere : around.atOpening.contains(item) ? ByBoth : OnlyThere;
        if (known.texts[0] == machine)
            readings.emplace_back(known.texts[1], placed.counted.record(), item, seen);
    }
    if (std::ranges::none_of(readings, [](const auto& each) { return std::get<Seen>(each) == OnlyThere; }))
        return;
    std::ranges::sort(readings);
    ItemValues states;
    Seen before = ByBoth;
    for (const auto& [date, record, item, seen] : readings) {
        Known& known = accounts.at(item);
        Row row = known.row();
        if (before != ByBoth && before != seen && (!added.isEmpty() || typed.contains(item))) {
            OBRACUNAJ_JEDNU_STAVKU(states, row);
            known.counted = row;
            known.counters = Known::of(row).counters;
        }
        if (!isUnfilled(states, ItemValues::of(row))) {
            states = ItemValues::of(row);
            before = seen;
        }
    }
}

// What a closing does to the accounts, worked out from what was taken and what it became on the screen.
void close(Accounts& accounts, const std::vector<Row>& taken, const std::vector<Row>& edited, const Around& around)
{
    const auto isGone = [](const Row& item) { return isDeadRow(item) || item.isBlank(DAT1_); };
    QSet<qint64> added, typed;
    for (size_t i = 0; i < edited.size(); ++i) {
        if (i >= taken.size()) {
            if (!isGone(edited[i]))
                added += accounts.emplace(edited[i].whole(MISTERY1_), Known::of(edited[i])).first->first;
            continue;
        }
        const qint64 item = taken[i].whole(MISTERY1_);
        const Known before = Known::of(taken[i]);
        const Known after = Known::of(edited[i]);
        if (isGone(edited[i])) {
            accounts.erase(item);
        } else if (!accounts.contains(item)) {
            if (before == after)
                continue;
            accounts[item] = after; // somebody cancelled it, but it was changed here
            typed += item;
            if (around.inTheEnd.contains(item) && around.inTheEnd.at(item).counted.record() > around.oldCount)
                added += item;
        } else {
            Known& present = accounts[item];
            for (size_t text = 0; text < before.texts.size(); ++text)
                if (before.texts[text] != after.texts[text])
                    present.texts[text] = after.texts[text];
            if (before.counters != after.counters) {
                present.counters = after.counters;
                present.counted = after.counted;
                typed += item;
            }
        }
    }
    if (const QSet<qint64> counted = added + typed; !counted.isEmpty())
        recount(accounts, accounts.at(*counted.begin()).texts[0], added, typed, around);
}

struct Station {
    Station(const QString& folder, const QString& machine, unsigned seed, const QString& company = "*")
        : account({.folder = folder, .machine = machine, .company = company}), taken(rowsOf(account.items()))
    {
        std::mt19937 random(seed);
        station::editAtRandom(account, random);
    }
    AccountWorkCopy account;
    std::vector<Row> taken;
};

void packTable(const QString& folder)
{
    Table table(folder, APT, tables::Access::Exclusive);
    EXPECT_TRUE(tables::pack(table, isDeadRow));
}

// Marks the items of a machine as gone into the history, the last one visibly.
void sendToHistory(const QString& folder, const QString& machine)
{
    Table table(folder, APT);
    const tables::Order items = table.orderBy(byCodeAndReading).range({machine});
    tables::Batch batch(folder);
    table.forEach(items, [&](Row row) {
        row.set(DAT3_, firstDay.addYears(1));
        if (row.record() == items.last())
            row.set(OPIS_, u"====");
        batch.store(table, row);
        return true;
    });
    EXPECT_TRUE(batch.commit());
}

QStringList contentOf(const QString& folder)
{
    QStringList content;
    for (const Row& row : rowsOf(Table(folder, APT)))
        content += valuesOf(row);
    return content;
}

struct StationProcess : QProcess {
    StationProcess(const QStringList& arguments) { start(ACCOUNT_STATION_FILE, arguments); }
    int finish()
    {
        write("\n");
        EXPECT_TRUE(waitForFinished(30000));
        return exitCode();
    }
};

class AccountClosing : public testing::Test {
protected:
    void SetUp() override
    {
        before_ = tables::useStorage(&disk_);
        ASSERT_TRUE(tables::createTable(folder, APT));
    }
    void TearDown() override { tables::useStorage(before_); }
    Table open() const { return {folder, APT}; }

    const QString folder = u"data"_s;
    FailingDisk disk_;

private:
    tables::Storage* before_ = nullptr;
};

} // namespace

TEST_F(AccountClosing, AloneItStoresEveryRowAsTheScreenLeftIt)
{
    std::mt19937 random(1);
    for (int round = 0; round < 100; ++round) {
        addItems(folder, random, 5);
        const std::vector<Row> before = rowsOf(open());
        AccountWorkCopy account({.folder = folder, .machine = machines[random() % 3]});
        station::editAtRandom(account, random);

        std::vector<std::pair<QString, qint64>> expected;
        for (const Row& row : before)
            expected.emplace_back(valuesOf(row), row.whole(MERVO_));
        for (Row& row : rowsOf(account.items())) {
            if (row.isBlank(DAT1_))
                row.set(ROBS_, u"*****");
            const std::pair stored(valuesOf(row), row.whole(MERVO_));
            if (stored.second == 0)
                expected.push_back(stored);
            else if (expected[size_t(stored.second) - 1].first != stored.first)
                expected[size_t(stored.second) - 1] = stored;
        }
        ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU());
        std::vector<std::pair<QString, qint64>> found;
        for (const Row& row : rowsOf(open()))
            found.emplace_back(valuesOf(row), row.whole(MERVO_));
        ASSERT_EQ(found, expected) << "round " << round;
        if (round % 10 == 9)
            packTable(folder);
    }
}

TEST_F(AccountClosing, NothingIsLostBetweenTwoStationsAndMaintenance)
{
    std::mt19937 random(2);
    for (unsigned round = 1; round <= 150; ++round) {
        addItems(folder, random, 4);
        const Accounts atOpening = accountsOf(open());
        Accounts expected = atOpening;
        const QString machine = machines[random() % 3];
        Station one(folder, machine, 2 * round);
        Station other(folder, random() % 3 == 0 ? machines[random() % 3] : machine, 2 * round + 1,
                      random() % 3 == 0 ? QString::number(random() % 5) : "*");
        for (Station* station : {&one, &other}) {
            if (random() % 3 == 0)
                packTable(folder);
            if (random() % 4 == 0) {
                sendToHistory(folder, machine);
                const Accounts present = accountsOf(open());
                for (auto& [item, known] : expected) // the closing that went before is checked below
                    for (const size_t stamped : {4, 5})
                        known.texts[stamped] = present.at(item).texts[stamped];
            }
            const std::vector<Row> edited = rowsOf(station->account.items());
            const tables::RecordNumber count = open().count();
            ASSERT_TRUE(station->account.VRATI_RACUN_U_ARHIVU());
            const Accounts found = accountsOf(open());
            close(expected, station->taken, edited, {atOpening, found, count});
            ASSERT_EQ(found, expected) << "round " << round;
        }
        if (random() % 5 == 0)
            packTable(folder);
    }
}

TEST(AccountStations, ThoseThatCloseAtOnceComeOneAfterTheOther)
{
    const AccountFolder folder;
    std::mt19937 random(3);
    for (unsigned round = 1; round <= 6; ++round) {
        addItems(folder.path(), random, 6);
        const Accounts before = accountsOf(folder.open());
        std::array<std::unique_ptr<StationProcess>, 3> processes;
        std::array<std::unique_ptr<Station>, 3> stations; // the same edits, to know them here
        for (size_t i = 0; i < 3; ++i) {
            const unsigned seed = 3 * round + unsigned(i);
            processes[i] = std::make_unique<StationProcess>(QStringList{folder.path(), "00001", QString::number(seed)});
            stations[i] = std::make_unique<Station>(folder.path(), "00001", seed);
        }
        for (const auto& process : processes)
            ASSERT_TRUE(process->waitForReadyRead(30000));
        packTable(folder.path());
        const tables::RecordNumber count = folder.open().count();
        for (const auto& process : processes)
            process->write("\n");
        for (const auto& process : processes)
            ASSERT_EQ(process->finish(), 0);

        const Accounts found = accountsOf(folder.open());
        bool isOneAfterTheOther = false;
        std::array order = {0, 1, 2};
        do {
            Accounts expected = before;
            for (const int i : order)
                close(expected, stations[i]->taken, rowsOf(stations[i]->account.items()), {before, found, count});
            isOneAfterTheOther = isOneAfterTheOther || found == expected;
        } while (std::ranges::next_permutation(order).found);
        ASSERT_TRUE(isOneAfterTheOther) << "round " << round;
    }
}

TEST_F(AccountClosing, StoppedAtAnyCallItLosesAndDoublesNothing)
{
    std::mt19937 random(4);
    addItems(folder, random, 20);
    const QStringList before = contentOf(folder);
    const std::unique_ptr<FailingDisk> sound = disk_.copy();
    tables::useStorage(sound.get());
    ASSERT_TRUE(Station(folder, "00001", 7).account.VRATI_RACUN_U_ARHIVU());
    const QStringList after = contentOf(folder);
    ASSERT_GT(after.size(), before.size());

    const struct {
        const char* name;
        Trouble trouble;
        bool isPowerCut;
    } cases[] = {{"killed", Trouble::Stop, false},
                 {"power cut", Trouble::Stop, true},
                 {"one failed call", Trouble::OneCall, false},
                 {"share gone for a while", Trouble::FromHere, false}};
    for (const auto& each : cases) {
        bool wasReached = true;
        for (int call = 1; wasReached; ++call) {
            SCOPED_TRACE(std::string(each.name) + " at call " + std::to_string(call));
            const std::unique_ptr<FailingDisk> disk = disk_.copy();
            tables::useStorage(disk.get());
            Station station(folder, "00001", 7);
            disk->troubleAt(call, each.trouble);
            const tables::Result answer = station.account.VRATI_RACUN_U_ARHIVU();
            wasReached = disk->wasReached();
            if (each.trouble == Trouble::Stop) {
                each.isPowerCut ? disk->restartAfterPowerCut(unsigned(call)) : disk->restart();
                const QStringList found = contentOf(folder);
                ASSERT_TRUE(found == after || (found == before && !answer));
                continue;
            }
            disk->troubleAt(0, Trouble::None);
            ASSERT_TRUE(station.account.VRATI_RACUN_U_ARHIVU()); // the user tries again
            ASSERT_EQ(contentOf(folder), after);
        }
    }
}

// The share went away while the readings were stored. Whoever wrote next brought that to its end and went on.
TEST_F(AccountClosing, ReadingsThatWereStoredAfterAllAreNotStoredAgain)
{
    std::mt19937 random(6);
    addItems(folder, random, 6);
    bool wasReached = true;
    for (int call = 1; wasReached; ++call) {
        SCOPED_TRACE("failed at call " + std::to_string(call));
        const std::unique_ptr<FailingDisk> disk = disk_.copy();
        tables::useStorage(disk.get());
        AccountWorkCopy account({.folder = folder, .machine = "00001"});
        account.add({.time = {QDate(2014, 6, 1), QTime(9, 0)}});
        disk->troubleAt(call, Trouble::FromHere);
        (void)account.VRATI_RACUN_U_ARHIVU();
        wasReached = disk->wasReached();
        disk->troubleAt(0, Trouble::None);

        tables::OtherStation other(*disk);
        tables::useStorage(&other);
        sendToHistory(folder, "00001");
        tables::useStorage(disk.get());
        ASSERT_TRUE(account.VRATI_RACUN_U_ARHIVU());
        ASSERT_EQ(rowsOf(open()).size(), 7u);
    }
}
