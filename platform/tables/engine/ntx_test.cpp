#include "platform/tables/engine/ntx.h"

#include "platform/text/literals.h"

#include <random>
#include <set>

#include <gtest/gtest.h>

using namespace tables;

namespace {

using Entry = std::pair<QByteArray, RecordNumber>;

// What an index has to hold, kept by the standard library.
struct Expected {
    struct Before {
        bool descending;
        bool operator()(const Entry& a, const Entry& b) const
        {
            return a.first != b.first ? (a.first < b.first) != descending : a.second < b.second;
        }
    };
    std::set<Entry, Before> entries;
};

std::unique_ptr<StorageFile> newFile()
{
    return memoryStorage()->open(u"/T.NTX"_s, Storage::Mode::Create);
}

Result buildOf(NtxFile& file, const Expected& expected, int width)
{
    auto next = expected.entries.begin();
    return file.build({"CODE_", width, 0, expected.entries.key_comp().descending}, [&](NtxEntry& entry) {
        if (next == expected.entries.end())
            return false;
        entry = {next->first, next->second};
        ++next;
        return true;
    });
}

std::vector<Entry> walk(const NtxFile& file, bool forward)
{
    std::vector<Entry> found;
    NtxFile::Place place;
    for (Result step = forward ? file.first(place) : file.last(place); !place.atEnd();
         step = forward ? file.next(place) : file.previous(place)) {
        EXPECT_TRUE(step) << step.detail().toStdString();
        if (!step)
            break;
        found.emplace_back(QByteArray(place.key().data(), place.key().size()), place.record());
    }
    return found;
}

void expectSame(const NtxFile& file, const Expected& expected)
{
    std::vector<Entry> all(expected.entries.begin(), expected.entries.end());
    EXPECT_EQ(walk(file, true), all);
    std::ranges::reverse(all);
    EXPECT_EQ(walk(file, false), all);
}

QByteArray randomKey(std::mt19937& random, int width)
{
    QByteArray key = QByteArray::number(random() % 3000).rightJustified(std::min(width, 5), '0');
    return key.leftJustified(width, ' ').first(width);
}

} // namespace

TEST(Ntx, BuildsEverySizeAndFindsEveryKey)
{
    for (const int count :
         {0, 1, 2, 41, 42, 43, 44, 85, 1805, 1806, 1807, 1848, 1849, 1850, 5000, 79506, 79507, 100000})
        for (const bool descending : {false, true}) {
            SCOPED_TRACE(count);
            Expected expected{std::set<Entry, Expected::Before>({descending})};
            for (int i = 0; i < count; ++i)
                expected.entries.emplace_hint(descending ? expected.entries.begin() : expected.entries.end(),
                                              QByteArray::number(i * 2).rightJustified(13, '0'), RecordNumber(i + 1));
            const auto storage = newFile();
            NtxFile file(*storage);
            ASSERT_TRUE(buildOf(file, expected, 13));
            ASSERT_TRUE(file.open());
            expectSame(file, expected);
            std::vector<RecordNumber> records;
            ASSERT_TRUE(file.records("", records));
            ASSERT_EQ(records.size(), size_t(count));
            EXPECT_TRUE(std::ranges::equal(records, expected.entries, {}, {}, &Entry::second));

            std::mt19937 random(7);
            for (int i = 0; i < std::min(count, 200); ++i) {
                const int wanted = int(random() % (2 * count));
                const QByteArray key = QByteArray::number(wanted).rightJustified(13, '0');
                const auto next = expected.entries.lower_bound({key, 0});
                NtxFile::Place place;
                ASSERT_TRUE(file.find(key, place));
                EXPECT_EQ(place.record(), next == expected.entries.end() ? 0 : next->second) << wanted;
            }
        }
}

TEST(Ntx, StaysTrueThroughInsertsAndRemovals)
{
    for (const int width : {1, 5, 13, 100, 250})
        for (const bool descending : {false, true}) {
            SCOPED_TRACE(width);
            std::mt19937 random(width);
            Expected expected{std::set<Entry, Expected::Before>({descending})};
            const auto storage = newFile();
            NtxFile file(*storage);
            ASSERT_TRUE(buildOf(file, expected, width));
            qint64 largest = 0;
            for (int round = 0; round < 6; ++round) {
                const int wanted = round % 2 == 0 ? 4000 : round == 5 ? 0 : 300;
                while (int(expected.entries.size()) != wanted) {
                    const bool inserts = int(expected.entries.size()) < wanted;
                    if (inserts || random() % 8 == 0) {
                        const Entry entry(randomKey(random, width), 1 + random() % 100000);
                        expected.entries.insert(entry);
                        ASSERT_TRUE(file.insert(entry.first, entry.second));
                    }
                    if (!inserts || random() % 8 == 0) {
                        auto gone = expected.entries.lower_bound({randomKey(random, width), random() % 100000});
                        if (gone == expected.entries.end())
                            gone = expected.entries.begin();
                        ASSERT_TRUE(file.remove(gone->first, gone->second));
                        EXPECT_TRUE(file.remove(gone->first, gone->second) == Outcome::Missing);
                        expected.entries.erase(gone);
                    }
                }
                file.forgetPages();
                expectSame(file, expected);
                if (round == 0)
                    largest = storage->size();
            }
            EXPECT_LE(storage->size(), largest * 5 / 4); // removed keys leave room for new ones
        }
}

TEST(Ntx, RangesBeginWithTheirKeyAndKeepRecordOrder)
{
    Expected expected;
    for (RecordNumber record = 1; record <= 6000; ++record)
        expected.entries.insert({QByteArray::number(record % 7).rightJustified(5, '0') + "20240101", record});
    const auto storage = newFile();
    NtxFile file(*storage);
    ASSERT_TRUE(buildOf(file, expected, 13));
    for (const char* beginning : {"00000", "00003", "00006", "00007", "0", "000032", "x", ""}) {
        std::vector<RecordNumber> wanted, found;
        for (const Entry& entry : expected.entries)
            if (entry.first.startsWith(beginning))
                wanted.push_back(entry.second);
        ASSERT_TRUE(file.records(beginning, found));
        EXPECT_EQ(found, wanted) << beginning;
    }
    std::vector<RecordNumber> lastOfEach;
    ASSERT_TRUE(file.records("", lastOfEach, 5));
    EXPECT_EQ(lastOfEach, (std::vector<RecordNumber>{5999, 6000, 5994, 5995, 5996, 5997, 5998}));
    NtxFile::Place place;
    ASSERT_TRUE(file.find("0000320240101", 3000, place));
    EXPECT_EQ(place.record(), 3006u);
}
