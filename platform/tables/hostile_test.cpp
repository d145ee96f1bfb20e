// Damaged and hostile files: an answer within a second, no crash, the file as it was. A fixed seed here; to search on,
//   FUZZ_SECONDS=600 build/platform/tables/tables_test --gtest_filter='Hostile*'
#include "platform/tables/batch.h"
#include "platform/tables/engine/journal.h"
#include "platform/tables/engine/ntx.h"
#include "platform/tables/engine/table_header.h"
#include "platform/tables/maintenance.h"
#include "platform/tables/storage.h"
#include "platform/text/literals.h"
#include "testing/table_items.h"
#include "testing/temporary_folder.h"

#include <QElapsedTimer>
#include <QtEndian>

#include <random>

#include <gtest/gtest.h>

using namespace tables;

namespace {

constexpr qint64 tooLong = 10'000; // milliseconds for one file, also on a busy computer

// Files made from good ones by the changes that hurt most: numbers that point elsewhere, pages that stand twice.
class Mutations {
public:
    Mutations()
    {
        const int seconds = qEnvironmentVariableIntValue("FUZZ_SECONDS");
        if (seconds > 0) {
            milliseconds_ = seconds * 1000;
            random_.seed(std::random_device{}());
        }
        clock_.start();
    }

    bool more() { return milliseconds_ > 0 ? clock_.elapsed() < milliseconds_ : ++runs_ <= 3000; }
    quint32 number(quint32 below) { return random_() % below; }

    QByteArray of(QByteArray bytes, int pageSize)
    {
        for (quint32 i = 0, changes = 1 + number(4); i < changes; ++i) {
            const quint32 size = quint32(bytes.size());
            const quint32 pages = size / quint32(pageSize);
            // Headers hold the numbers that everything else hangs on.
            const quint32 place = number(number(3) == 0 ? std::min(size, 64u) : size - 4);
            switch (number(8)) {
            case 0: bytes[place] = char(number(256)); break;
            case 1: qToLittleEndian(quint16(number(0x10000)), bytes.data() + place); break;
            case 2: qToLittleEndian(number(pages + 1) * quint32(pageSize), bytes.data() + place); break;
            case 3: qToLittleEndian(number(2) ? 0u : 0xFFFFFFFFu, bytes.data() + place); break;
            case 4: bytes.truncate(size - number(size / 4)); break;
            default:
                if (pages > 1)
                    std::memcpy(bytes.data() + number(pages) * quint32(pageSize),
                                QByteArray(bytes.constData() + number(pages) * quint32(pageSize), pageSize).constData(),
                                size_t(pageSize));
            }
        }
        return bytes;
    }

private:
    std::mt19937 random_{11};
    QElapsedTimer clock_;
    int milliseconds_ = 0;
    int runs_ = 0;
};

std::unique_ptr<StorageFile> fileOf(const QByteArray& bytes)
{
    auto file = memoryStorage()->open(u"/T"_s, Storage::Mode::Create);
    EXPECT_TRUE(file->write(0, bytes));
    return file;
}

QByteArray contentOf(const StorageFile& file)
{
    QByteArray bytes(file.size(), Qt::Uninitialized);
    file.read(0, {bytes.data(), size_t(bytes.size())});
    return bytes;
}

QByteArray goodIndex(int width, int count)
{
    const auto storage = fileOf("");
    NtxFile file(*storage);
    int i = 0;
    QByteArray key;
    EXPECT_TRUE(file.build({"CODE_", width, 0, false}, [&](NtxEntry& entry) {
        key = QByteArray::number(i / 3).rightJustified(width, '0');
        entry = {key, RecordNumber(++i)};
        return i <= count;
    }));
    return contentOf(*storage);
}

} // namespace

TEST(Hostile, IndexFilesAreReadToAnEndOrRefused)
{
    Mutations mutations;
    const QByteArray good[] = {goodIndex(13, 2500), goodIndex(100, 700)};
    int refused = 0;
    while (mutations.more()) {
        const QByteArray bytes = mutations.of(good[mutations.number(2)], 1024);
        const auto storage = fileOf(bytes);
        QElapsedTimer clock;
        clock.start();
        NtxFile file(*storage);
        if (!file.open()) {
            ++refused;
            continue;
        }
        const int width = file.description().width;
        const QByteArray key = QByteArray::number(mutations.number(900)).rightJustified(width, '0', true);
        NtxFile::Place place;
        Result result = file.first(place);
        while (result && !place.atEnd())
            result = file.next(place);
        refused += !result;
        result = file.last(place);
        while (result && !place.atEnd())
            result = file.previous(place);
        std::vector<RecordNumber> records;
        (void)file.records("", records);
        records.clear();
        (void)file.records(key.first(width / 2), records);
        (void)file.find(key, place);
        EXPECT_EQ(contentOf(*storage), bytes);

        for (RecordNumber record = 1; record < 100; ++record) {
            (void)file.insert(key, record * 7);
            (void)file.remove(QByteArray::number(mutations.number(900)).rightJustified(width, '0', true), record);
        }
        ASSERT_LT(clock.elapsed(), tooLong);
    }
    EXPECT_GT(refused, 0);
}

TEST(Hostile, PagesThatPointInACircleAreDamage)
{
    QByteArray bytes = goodIndex(13, 2500);
    const quint32 root = qFromLittleEndian<quint32>(bytes.constData() + 4);
    const quint16 firstItem = qFromLittleEndian<quint16>(bytes.constData() + root + 2);
    qToLittleEndian(root, bytes.data() + root + firstItem);
    const auto storage = fileOf(bytes);
    NtxFile file(*storage);
    ASSERT_TRUE(file.open());
    NtxFile::Place place;
    std::vector<RecordNumber> records;
    EXPECT_TRUE(file.first(place) == Outcome::Damaged);
    EXPECT_TRUE(file.find("0", place) == Outcome::Damaged);
    EXPECT_TRUE(file.records("", records) == Outcome::Damaged);
    EXPECT_TRUE(file.insert("0000000000000", 9) == Outcome::Damaged);
    EXPECT_TRUE(file.remove("0000000000000", 1) == Outcome::Damaged);
    EXPECT_EQ(contentOf(*storage), bytes);
}

TEST(Hostile, TablesAreReadAsFarAsTheyGoOrRefused)
{
    const auto storage = memoryStorage();
    Storage* const before = useStorage(storage.get());
    const QString names[] = {u"/F/APT.DBF"_s, u"/F/APT.NTX"_s, u"/F/APTD.NTX"_s};
    ASSERT_TRUE(createTable(u"/F"_s, items::layoutOfTwo));
    {
        Table table(u"/F"_s, items::layoutOfTwo);
        for (int i = 0; i < 120; ++i) {
            Row row = items::item(table, i % 9, i);
            ASSERT_TRUE(table.append(row));
        }
        ASSERT_TRUE(table.close());
    }
    QByteArray good[3];
    std::ranges::transform(names, good,
                           [&](const QString& name) { return contentOf(*storage->open(name, Storage::Mode::Read)); });

    Mutations mutations;
    int refused = 0;
    while (mutations.more()) {
        const quint32 hit = mutations.number(3);
        const QByteArray hostile = mutations.of(good[hit], hit == 0 ? 32 : 1024);
        for (quint32 i = 0; i < 3; ++i) {
            const auto file = storage->open(names[i], Storage::Mode::ReadWrite);
            const QByteArray& bytes = i == hit ? hostile : good[i];
            ASSERT_TRUE(file->write(0, bytes) && file->resize(bytes.size()));
        }
        QElapsedTimer clock;
        clock.start();
        Table table(u"/F"_s, items::layoutOfTwo, mutations.number(2) ? Access::Shared : Access::Reading);
        if (table) {
            const Order orders[] = {table.orderBy("ROBS_+DTOS(DAT1_)"), table.orderBy("DTOS(DAT1_)", true),
                                    table.recordOrder()};
            for (const Order& order : orders) {
                EXPECT_EQ(order.records().size(), table.count());
                const RecordNumber found = order.seekNext({items::firstDay.addDays(int(mutations.number(120)))});
                (void)order.after(found, -3);
            }
            table.forEach([](const Row& row) {
                (void)row.shown(items::ULAZ1_);
                return true;
            });
            Row row = items::item(table, 3, 5);
            if (table.structure()->find(items::ROBS_) != nullptr)
                (void)table.append(row);
        } else {
            ++refused;
            EXPECT_EQ(contentOf(*storage->open(names[0], Storage::Mode::Read)), hit == 0 ? hostile : good[0]);
        }
        ASSERT_LT(clock.elapsed(), tooLong);
    }
    EXPECT_GT(refused, 0);
    useStorage(before);
}

TEST(Hostile, JournalsAreFinishedOrDropped)
{
    const auto storage = memoryStorage();
    Storage* const before = useStorage(storage.get());
    const auto write = [&](const QString& name, const QByteArray& bytes) {
        const auto file = storage->open(name, Storage::Mode::ReadWrite);
        ASSERT_TRUE(file->write(0, bytes) && file->resize(bytes.size()));
    };
    const QString tableFile = u"/F/APT.DBF"_s, journalFile = u"/F/TABLES.JNL"_s;
    ASSERT_TRUE(createTable(u"/F"_s, items::layout));
    QByteArray table;
    {
        Table items(u"/F"_s, items::layout);
        for (int i = 0; i < 5; ++i) {
            Row row = items::item(items, i, i);
            ASSERT_TRUE(items.append(row));
        }
        table = contentOf(*storage->open(tableFile, Storage::Mode::Read));
        Batch batch(u"/F"_s);
        for (const RecordNumber record : {2, 4}) {
            Row row = items.row(record);
            row.set(items::OPIS_, u"x");
            batch.store(items, row);
        }
        ASSERT_TRUE(batch.commit());
    }
    // A mark, "pending", the length and the checksum of what follows.
    const QByteArray journal = contentOf(*storage->open(journalFile, Storage::Mode::Read));
    const qsizetype prefix = journal.indexOf("JOURNAL"), content = prefix + 32;
    ASSERT_GE(prefix, 0);

    Mutations mutations;
    int finished = 0;
    while (mutations.more()) {
        const QByteArray hostile = mutations.of(journal.sliced(content), 32);
        const quint64 numbers[] = {1, quint64(hostile.size()), checksum(hostile)};
        QByteArray bytes = journal.first(content) + hostile;
        std::memcpy(bytes.data() + prefix + 8, numbers, sizeof numbers);
        write(tableFile, table);
        write(journalFile, bytes);
        QElapsedTimer clock;
        clock.start();
        const Table items(u"/F"_s, items::layout);
        ASSERT_TRUE(items) << items.result().detail().toStdString();
        finished += items.row(4).text(items::OPIS_) == u"x";
        ASSERT_LT(clock.elapsed(), tooLong);
    }
    EXPECT_GT(finished, 0);
    useStorage(before);
}

TEST(Hostile, AJournalWritesOnlyWhatItVouchesForAndOnlyInItsFolder)
{
    const struct {
        const char* what;
        QStringView stands;   // in the row; the journal was to make "NEW" of "old"
        QStringView expected; // once the table has been opened
        QString file = u"APT.DBF"_s;
        QString finishedFile = {};
        bool isCorrupted = false;
    } cases[] = {
        {.what = "not yet written", .stands = u"old", .expected = u"NEW"},
        {.what = "torn write", .stands = u"Nld", .expected = u"NEW"},
        {.what = "restored backup", .stands = u"own", .expected = u"own"},
        {.what = "wrong checksum", .stands = u"old", .expected = u"old", .isCorrupted = true},
        {.what = "a path for the table", .stands = u"old", .expected = u"old", .file = u"../IN/APT.DBF"_s},
        {.what = "a path for the new file", .stands = u"old", .expected = u"old", .finishedFile = u"../OTHER"_s},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        const TemporaryFolder outer;
        outer.write(u"OTHER"_s, "somebody's file");
        outer.write(u"IN/EMPTY"_s, "");
        const QString folder = outer / u"IN"_s;
        ASSERT_TRUE(createTable(folder, items::layout));
        Table table(folder, items::layout);
        Row row = items::item(table, 1, 1);
        row.set(items::OPIS_, each.stands);
        ASSERT_TRUE(table.append(row) && table.close());
        const auto with = [&](QStringView text) {
            row.set(items::OPIS_, text);
            return row.bytes();
        };

        TableHeader header;
        ASSERT_TRUE(readHeader(*disk().open(folder + u"/APT.DBF"_s, Storage::Mode::Read), header));
        const TableChange change{.file = each.file,
                                 .changeNumber = header.state.changeNumber + 1,
                                 .numberAfter = header.state.changeNumber + 2,
                                 .headerLength = header.length,
                                 .rowLength = header.structure->rowLength(),
                                 .rows = {{1, with(u"old"), with(u"NEW")}},
                                 .countBefore = 1,
                                 .countAfter = 1,
                                 .finishedFile = each.finishedFile};
        ASSERT_TRUE(Journal::open(disk(), folder, nullptr)->begin(std::span(&change, 1), false, 0));
        if (each.isCorrupted)
            outer.write(u"IN/TABLES.JNL"_s, outer.read(u"IN/TABLES.JNL"_s).replace("NEW", "BAD"));

        EXPECT_EQ(Table(folder, items::layout).row(1).text(items::OPIS_), each.expected);
        EXPECT_TRUE(outer.has(u"OTHER"_s));
    }
}

TEST(Hostile, AJournalOfALaterVersionStaysAndNamesThatVersion)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(createTable(folder.path(), items::layout));
    ASSERT_TRUE(Journal::open(disk(), folder.path(), nullptr)->begin({}, false, 0));
    const QByteArray journal = folder.read(u"TABLES.JNL"_s).replace("JOURNAL1", "20270315");
    folder.write(u"TABLES.JNL"_s, journal);
    const Table table(folder.path(), items::layout);
    EXPECT_TRUE(table.result().detail().contains(u"15.03.2027")) << table.result().detail().toStdString();
    EXPECT_EQ(folder.read(u"TABLES.JNL"_s), journal);
}
