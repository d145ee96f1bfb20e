#include "apps/vodevad/register/history_transfer.h"

#include "apps/vodevad/register/history_deletion.h"
#include "apps/vodevad/register/history_tables.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "testing/failing_disk.h"
#include "testing/firm.h"

#include <QFile>

using namespace database;
using namespace register_list;
using tables::Row;
using tables::Table;

namespace {

const QDate march(2024, 3, 15), april(2024, 4, 20);

struct TwoMachines : Firm {
    TwoMachines()
    {
        for (const QStringView code : {u"00001", u"00002"}) {
            addMachine(code, u"Amulet");
            addFor(code, APC);
            addFor(code, APR);
            addFor(code, APX);
            addReading(code, {2024, 3, 1});
            addReading(code, march);
        }
    }

    TransferAnswer transfer(QStringView code = u"00001")
    {
        const Row machine = rows(APS, code).at(0);
        const TransferAnswer answer = lookAtTransfer(path(), machine.wholeText(ROBS_));
        return answer.kind == TransferAnswer::Ready ? transferMachine(path(), machine, answer.date) : answer;
    }

    // Rows of the machine with this date in the five history tables, the register first.
    std::vector<size_t> period(QStringView code, QDate date) const
    {
        std::vector<size_t> counts;
        for (const HistoryTable& table : historyTables) {
            const auto found = rows(table.history, code);
            counts.push_back(
                size_t(std::ranges::count_if(found, [&](const Row& row) { return row.date(table.date) == date; })));
        }
        return counts;
    }
};

// The real disk, on which `meddle` runs whenever this station is about to take the write lock of a folder.
struct MeddledDisk : tables::OtherStation {
    struct Locks : tables::StorageLocks {
        bool tryLock(qint64 place, Kind kind) override
        {
            if (place == 0) // the folder's write lock; the others are taken while it is held
                meddle();
            return real->tryLock(place, kind);
        }
        void unlock(qint64 place) override { real->unlock(place); }
        bool isHeldByOther(qint64 place) const override { return real->isHeldByOther(place); }

        std::unique_ptr<StorageLocks> real;
        std::function<void()> meddle;
    };

    explicit MeddledDisk(std::function<void()> with) : OtherStation(tables::disk()), meddle(std::move(with)) {}
    ~MeddledDisk() override { tables::useStorage(before); }

    std::unique_ptr<tables::StorageLocks> openLocks(const QString& path, QString* error) override
    {
        auto locks = std::make_unique<Locks>();
        locks->real = OtherStation::openLocks(path, error);
        locks->meddle = meddle;
        return locks;
    }

    std::function<void()> meddle;
    Storage* const before = tables::useStorage(this);
};

using Counts = std::vector<size_t>; // register, counters, stock, items, service lines

} // namespace

TEST(HistoryTransfer, EachPeriodTakesWhatIsNew)
{
    TwoMachines firm;
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done);
    EXPECT_EQ(firm.period(u"00001", march), (Counts{1, 1, 1, 2, 1}));
    for (const TableLayout* items : {&APT, &APTI})
        EXPECT_EQ(firm.rows(*items, u"00001").at(1).text(OPIS_), u"====");
    EXPECT_EQ(firm.rows(APS, u"00001")[0].text(ZNAK_), u"+");
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Repeated);

    firm.addReading(u"00001", april);
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done);
    EXPECT_EQ(firm.period(u"00001", march), (Counts{1, 1, 1, 2, 1}));
    EXPECT_EQ(firm.period(u"00001", april), (Counts{1, 1, 1, 1, 0}));
    EXPECT_EQ(firm.rows(APS, u"00001")[0].date(DATOTP_), april);
    EXPECT_EQ(firm.rows(APT, u"00001")[0].date(DAT3_), march);
    EXPECT_TRUE(firm.rows(APSI, u"00002").empty());
    EXPECT_TRUE(firm.rows(APT, u"00002")[0].isBlank(DAT3_));

    QString counts;
    EXPECT_TRUE(countHistory(firm.path(), u"00001"_s, april, counts));
    EXPECT_TRUE(counts.startsWith(u"Sve stavke na računu.......................         3;"
                                  "Stavke sa ovim datumom history.............         1; ;"
                                  "H Sve stavke na računu.....................         3;"_s))
        << counts.toStdString();
    EXPECT_EQ(counts.count(u';'), 17);

    firm.addReading(u"00001", april);
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Repeated);
    {
        Table machines = firm.open(APS);
        Row moved = machines.row(machines.orderBy(byCode).seek({u"00001"_s}));
        moved.set(OBJEKAT_, u"Zlatna"_s);
        ASSERT_TRUE(machines.store(moved));
    }
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done); // what was read there may come in later
    EXPECT_EQ(firm.period(u"00001", april.addDays(1)), (Counts{1, 1, 1, 1, 0}));
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Repeated);
}

TEST(HistoryTransfer, AMoveThatIsRecordedLateLeavesTheNextCompanyWhatItHasBehindTheLastReading)
{
    TwoMachines firm;
    firm.addReading(u"00001", march, {{VEZA_, u"2"}, {OPIS_, u"ZERO"}});
    firm.addReading(u"00001", april, {{VEZA_, u"2"}});
    const auto marks = [&] {
        QStringList days;
        for (const Row& reading : firm.rows(APT, u"00001"))
            days += reading.date(DAT3_).toString(u"d.M.");
        return days.join(u'|').toStdString();
    };
    const auto moveTo = [&](QStringView company) {
        Table machines = firm.open(APS);
        Row moved = firm.rows(APS, u"00001").at(0);
        moved.set(JMBR_, company);
        ASSERT_TRUE(machines.store(moved));
    };
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done);
    EXPECT_EQ(marks(), "15.3.|15.3.||");
    EXPECT_EQ(firm.rows(APT, u"00001").at(1).text(OPIS_), u"====");
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Repeated);
    moveTo(u"2");
    firm.addReading(u"00001", {2024, 5, 2}, {{VEZA_, u"07554321"}}); // back again
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done);
    EXPECT_EQ(marks(), "15.3.|15.3.|20.4.|20.4.|");
    moveTo(u"07554321");
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done);
    EXPECT_EQ(marks(), "15.3.|15.3.|20.4.|20.4.|2.5.");
}

TEST(HistoryTransfer, ALateReadingGetsTheDayOfItsOwnStay)
{
    TwoMachines firm;
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done);
    firm.addReading(u"00001", {2024, 3, 10});
    firm.addReading(u"00001", april);
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done);
    EXPECT_EQ(firm.period(u"00001", march).at(3), 3u);
    EXPECT_EQ(firm.period(u"00001", april).at(3), 1u);
}

TEST(HistoryTransfer, TheLastItemKeepsAKindThatDecidesHowMoneyIsCounted)
{
    const struct {
        QStringView kind;
        qint64 counter;
        QStringView becomes;
    } cases[] = {{u"ZERO", 6000, u"ZERO"}, {u"INIT", 6000, u"INIT"}, {u"TEST", 6000, u"TEST"},
                 {u"Play", 0, u"Play"},    {u"Play", 6000, u"===="}, {u"CMF ", 0, u"CMF"}};
    for (const auto& last : cases) {
        TwoMachines firm;
        firm.addReading(u"00001", {2024, 4, 1}, {{OPIS_, u"PLAY"}, {ULAZ1_, 5000}});
        firm.addReading(u"00001", april, {{OPIS_, last.kind}, {ULAZ1_, last.counter}});
        ASSERT_EQ(firm.transfer().kind, TransferAnswer::Done);
        for (const TableLayout* items : {&APT, &APTI})
            EXPECT_EQ(firm.rows(*items, u"00001").back().text(OPIS_), last.becomes) << last.counter;
    }
}

TEST(HistoryTransfer, TakesNoCardThatWasChangedSinceItWasRead)
{
    TwoMachines firm;
    {
        Table cards = firm.open(APC); // of another station, which changes the card at every chance
        const MeddledDisk disk([&] {
            Row card = cards.row(1);
            EXPECT_TRUE(card.setWhole(GAME_, card.whole(GAME_) + 1) && cards.store(card));
        });
        EXPECT_EQ(firm.transfer().refusal.outcome(), tables::Outcome::Held);
    }
    EXPECT_TRUE(firm.rows(APCI).empty());
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done);
    EXPECT_EQ(firm.row(APCI).whole(GAME_), firm.row(APC).whole(GAME_));
}

TEST(HistoryTransfer, RefusesWithoutChangingAnything)
{
    TwoMachines firm;
    firm.addMachine(u"00003", u"without readings");
    EXPECT_EQ(firm.transfer(u"00003").kind, TransferAnswer::NoReadings);
    firm.addReading(u"00003", {});
    EXPECT_EQ(firm.transfer(u"00003").kind, TransferAnswer::NoDate);

    const Row machine = firm.rows(APS, u"00001").at(0);
    EXPECT_EQ(transferMachine(firm.path(), machine, april).date, march); // asked for a date that is no longer the last
    {
        const Table held(firm.path(), APTI, tables::Access::Exclusive);
        EXPECT_EQ(firm.transfer().refusal.title(), u"HISTORY APTI");
    }
    {
        Table cards(firm.path(), APC); // a card that is open on another station
        const tables::RowLock lock = cards.lock(1);
        const TransferAnswer answer = firm.transfer();
        EXPECT_EQ(answer.refusal.outcome(), tables::Outcome::Held);
        EXPECT_EQ(answer.refusal.title(), u"APC");
    }
    EXPECT_TRUE(firm.rows(APSI).empty() && firm.rows(APTI).empty());
    EXPECT_TRUE(firm.rows(APS, u"00001")[0].isBlank(DATOTP_));
}

TEST(HistoryTransfer, TheWholeHistoryCanBeDeleted)
{
    TwoMachines firm;
    firm.addReading(u"*****", march);
    ASSERT_EQ(firm.transfer().kind, TransferAnswer::Done);
    {
        const Table shown(firm.path(), APS);
        EXPECT_EQ(deleteHistory(firm.path()).title(), u"APS");
        EXPECT_EQ(firm.rows(APTI).size(), 2u);
    }
    EXPECT_TRUE(deleteHistory(firm.path()));
    for (const HistoryTable& table : historyTables) {
        EXPECT_TRUE(firm.rows(table.history).empty());
        for (const Row& row : firm.rows(table.live))
            EXPECT_TRUE(row.isBlank(table.date));
    }
    EXPECT_EQ(firm.rows(APT).size(), 4u);
    EXPECT_EQ(firm.transfer().kind, TransferAnswer::Done);
    EXPECT_EQ(firm.period(u"00001", march), (Counts{1, 1, 1, 2, 1}));
}

TEST(HistoryTransfer, AProgramThatStopsAnywhereLeavesAllOfItOrNothing)
{
    tables::FailingDisk sound;
    tables::Storage* const before = tables::useStorage(&sound);
    const TwoMachines firm;
    const Row machine = firm.row(APS);
    int done = 0, undone = 0;
    bool wasReached = true;
    for (int call = 1; wasReached && !HasFailure(); ++call) {
        SCOPED_TRACE(call);
        const std::unique_ptr<tables::FailingDisk> disk = sound.copy();
        tables::useStorage(disk.get());
        disk->troubleAt(call, tables::FailingDisk::Trouble::Stop);
        try {
            (void)transferMachine(firm.path(), machine, march);
        } catch (const tables::ReadFailure&) {
        }
        wasReached = disk->wasReached();
        disk->restart();

        const Counts there = firm.period(u"00001", march);
        const bool isDone = there == Counts{1, 1, 1, 2, 1};
        EXPECT_TRUE(isDone || there == Counts(5, 0));
        EXPECT_EQ(firm.rows(APS, u"00001")[0].text(ZNAK_), isDone ? u"+" : u"");
        for (const Row& item : firm.rows(APT, u"00001"))
            EXPECT_EQ(item.isBlank(DAT3_), !isDone);
        done += isDone;
        undone += !isDone;
    }
    EXPECT_GT(undone, 1);
    EXPECT_GT(done, 1) << "none was stopped between the decision and the end";
    tables::useStorage(before);
}

TEST(HistoryTransfer, AnOldHistoryTableTakesNoReadingWhoseValueItWouldLose)
{
    TwoMachines firm;
    firm.addReading(u"00001", april, {{MESEC_, u"4"}});
    ASSERT_TRUE(QFile::remove(firm.path() + u"/APTI.DBF"_s));
    ASSERT_TRUE(tables::createTable(firm.path(), layoutBefore(APTI, MESEC_)));

    const TransferAnswer answer = firm.transfer();
    EXPECT_TRUE(answer.refusal.detail().contains(u"MESEC_"));
    EXPECT_EQ(firm.period(u"00001", april), std::vector<size_t>(5, 0));
    EXPECT_EQ(firm.transfer(u"00002").kind, TransferAnswer::Done); // its readings have no month
}
