#include "apps/package/readings/open_package.h"

#include "apps/package/readings/package_for_tests.h"
#include "testing/failing_disk.h"
#include "testing/full_disk.h"

#include <QFileInfo>
#include <QScopeGuard>

using namespace database;
using namespace package;
using tables::FailingDisk;
using tables::Result;
using tables::Row;

namespace {

Result typeIn(OpenPackage& package, tables::RecordNumber record, qint64 counter)
{
    Row typed = package.table().row(record);
    const qint64 out = counter == 0 ? 0 : package.readingBefore(typed).whole(IZLA1_);
    EXPECT_TRUE(typed.setWhole(ULAZ1_, counter) && typed.setWhole(IZLA1_, out));
    return package.save(record, typed);
}

// "IN counter:profit" of every row.
QString figures(OpenPackage& package)
{
    QStringList all;
    package.table().forEach(package.order(), [&](const Row& row) {
        all += u"%1:%2"_s.arg(row.whole(ULAZ1_)).arg(row.whole(ZARA1_));
        return true;
    });
    return all.join(u' ');
}

} // namespace

TEST(OpenPackage, AChangeIsThereWithAllThatFollowsFromItOrNotAtAllWheneverThePowerGoes)
{
    const QString folder = u"/worker"_s, file = u"/worker/SOLVAR.DBF"_s;
    const QString start = u"100:0 130:30 200:70"_s;
    FailingDisk filled;
    {
        const auto restore = qScopeGuard([before = tables::useStorage(&filled)] { tables::useStorage(before); });
        appendGiven(folder, SOLVAR, {{ROBS_, u"00012"}, {ZNAK_, u"+"}, {DAT1_, QDate(2009, 2, 28)}, {ULAZ1_, 100}});
        OpenPackage package(file);
        for (const qint64 counter : {130, 200}) {
            ASSERT_TRUE(package.addReading(package.table().row(1)));
            ASSERT_TRUE(typeIn(package, package.table().count(), counter));
        }
        ASSERT_EQ(figures(package), start);
        ASSERT_TRUE(package.close());
    }

    const struct {
        std::function<Result(OpenPackage&)> change;
        QString result;
    } cases[] = {
        {[](OpenPackage& package) { return typeIn(package, 2, 150); }, u"100:0 150:50 200:50"_s},
        {[](OpenPackage& package) { return package.remove(2); }, u"100:0 200:100"_s},
        {[](OpenPackage& package) { return package.addReading(package.table().row(1)); }, start + u" 0:0"_s},
    };
    for (const auto& [change, result] : cases) {
        for (int call = 1;; ++call) {
            const std::unique_ptr<FailingDisk> disk = filled.copy();
            const auto restore = qScopeGuard([before = tables::useStorage(disk.get())] { tables::useStorage(before); });
            bool isDone = false, wasStopped = false;
            {
                OpenPackage package(file);
                disk->troubleAt(call, FailingDisk::Trouble::Stop);
                try {
                    isDone = bool(change(package));
                } catch (const tables::ReadFailure&) {
                }
                wasStopped = disk->wasReached();
                disk->troubleAt(1, FailingDisk::Trouble::Stop); // before the package is closed
            }
            disk->restartAfterPowerCut(unsigned(call));
            OpenPackage again(file);
            ASSERT_TRUE(again.result()) << call;
            const QString found = figures(again);
            EXPECT_TRUE(found == result || (!isDone && found == start)) << call << ": " << found.toStdString();
            if (!wasStopped) {
                EXPECT_TRUE(isDone);
                break;
            }
        }
    }
}

TEST(OpenPackage, NothingIsCountedFromAReadingThatWasOnlyBegun)
{
    using Records = std::vector<tables::RecordNumber>;
    const WorkerFolder folder;
    OpenPackage package(folder.file);
    const auto begun = [&] {
        Records records;
        for (const Row& reading : readingsToFill(package.table()))
            records.push_back(reading.record());
        return records;
    };
    const Row amulet = package.table().row(folder.amulet);
    ASSERT_TRUE(package.addReading(amulet) && package.addReading(amulet)); // 6 and 7
    EXPECT_EQ(begun(), Records({6, 7}));

    ASSERT_TRUE(typeIn(package, 7, 6000));
    EXPECT_EQ(begun(), Records({6}));
    EXPECT_EQ(package.table().row(7).whole(ZARA1_), 1000);
    EXPECT_EQ(package.readingBefore(package.table().row(7)).record(), folder.amulet);
    ASSERT_TRUE(typeIn(package, 6, 5600));
    EXPECT_EQ(package.table().row(7).whole(ZARA1_), 400);

    Row cleared = package.table().row(7);
    cleared.set(OPIS_, u"CMC "); // its zeros are meant
    ASSERT_TRUE(cleared.setWhole(ULAZ1_, 0) && cleared.setWhole(IZLA1_, 0) && package.save(7, cleared)
                && package.addReading(amulet) && typeIn(package, 8, 300));
    EXPECT_EQ(begun(), Records());
    EXPECT_EQ(package.table().row(8).whole(ZARA1_), 300);
}

// Cleared, and read again before anybody had played.
TEST(OpenPackage, TheCompanysReadingCountsAlsoWithZeros)
{
    const WorkerFolder folder;
    folder.add({{ROBS_, u"00040"},
                {ZNAK_, u"+"},
                {OPIS_, u"Play"},
                {DAT0_, folder.lastReading.addDays(-28)},
                {DAT1_, folder.lastReading},
                {PROC1_, 20}});
    OpenPackage package(folder.file);
    ASSERT_TRUE(package.addReading(package.table().row(6)) && typeIn(package, 7, 300));
    const Row reading = package.table().row(7);
    EXPECT_EQ(reading.date(DAT0_), folder.lastReading);
}

TEST(OpenPackage, TwoReadingsOfADayOnWhichAMeterWasReplacedKeepTheirOrder)
{
    const WorkerFolder folder;
    OpenPackage package(folder.file);
    const Row amulet = package.table().row(folder.amulet);
    ASSERT_TRUE(package.addReading(amulet) && typeIn(package, 6, 6000) && package.addReading(amulet));
    Row replaced = package.table().row(7);
    replaced.set(OPIS_, u"ZERO");
    ASSERT_TRUE(replaced.setWhole(ULAZ1_, 100) && package.save(7, replaced));
    ASSERT_TRUE(package.addReading(amulet) && typeIn(package, 8, 300));

    for (const int daysBefore : {1, 0}) { // the first one is corrected to and fro
        Row first = package.table().row(6);
        first.set(DAT1_, folder.today.addDays(-daysBefore));
        ASSERT_TRUE(package.save(6, first));
    }
    EXPECT_TRUE(figures(package).contains(u"5000:500 6000:1000 100:0 300:200"));

    Row moved = package.table().row(6);
    moved.set(DAT1_, folder.today.addDays(1)); // behind the others, and counted from the last of them
    ASSERT_TRUE(package.save(6, moved));
    EXPECT_TRUE(figures(package).contains(u"5000:500 100:0 300:200 6000:3700"));
}

#ifdef Q_OS_UNIX
// Other programs read up to the end of the file, and would take the half for a reading.
TEST(OpenPackage, AReadingThatFoundHalfOfItsRoomLeavesNothingBehind)
{
    const WorkerFolder folder;
    OpenPackage package(folder.file);
    const auto size = [&] { return QFileInfo(files::native(folder.file)).size(); };
    const qint64 before = size();
    const FullDisk full(before + 700);
    EXPECT_FALSE(package.addReading(package.table().row(folder.amulet)));
    EXPECT_LE(size(), before);
    EXPECT_EQ(package.table().count(), 5u);
}
#endif

TEST(OpenPackage, ExtractsKeepTheOrderOfTheScreen)
{
    const WorkerFolder folder;
    OpenPackage package(folder.file);
    const Row row = package.table().row(3);
    const auto codes = [&](const tables::Order& order) {
        QList<int> found;
        for (const tables::RecordNumber record : order.records())
            found += package.table().row(record).text(ROBS_).toInt();
        return found;
    };
    // By the bytes of the tables "Niš" comes before "Čačak".
    EXPECT_EQ(codes(package.order()), (QList{12, 5, 7, 31, 20}));
    EXPECT_EQ(codes(package.extract(Extract::Venue, row)), (QList{5, 7, 31, 20}));
    EXPECT_EQ(codes(package.extract(Extract::City, row)), (QList{5, 7, 31}));
    EXPECT_EQ(codes(package.extract(Extract::Company, row)), (QList{12, 5, 31, 20}));
    EXPECT_EQ(codes(package.extract(Extract::Unit, row)), (QList{31}));
}
