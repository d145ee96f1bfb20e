#include "platform/tables/process_locks.h"

#include "platform/text/literals.h"

#include <set>

#include <gtest/gtest.h>

using namespace tables;
using Kind = StorageLocks::Kind;

namespace {

// As a network drive keeps them: asked for a byte that it holds already, it would mix up the two locks.
struct ShareLocks : StorageLocks {
    explicit ShareLocks(std::set<qint64>& bytes) : held(bytes) {}

    bool tryLock(qint64 place, Kind) override
    {
        EXPECT_FALSE(held.contains(place));
        return place != ofAnotherStation && held.insert(place).second;
    }
    void unlock(qint64 place) override { EXPECT_EQ(held.erase(place), 1u); }
    bool isHeldByOther(qint64 place) const override
    {
        EXPECT_FALSE(held.contains(place));
        return place == ofAnotherStation;
    }

    static constexpr qint64 ofAnotherStation = 9;
    std::set<qint64>& held;
};

} // namespace

TEST(ProcessLocks, OfOneFileExcludeEachOtherAndAskTheSystemOnce)
{
    std::set<qint64> held;
    int opened = 0;
    const auto open = [&] {
        return ProcessLocks::of(u"/folder/TABLES.LCK"_s, [&] {
            ++opened;
            return std::make_unique<ShareLocks>(held);
        });
    };
    const auto one = open(), other = open();
    EXPECT_EQ(opened, 1);

    EXPECT_TRUE(one->tryLock(5, Kind::Shared) && other->tryLock(5, Kind::Shared));
    EXPECT_FALSE(open()->tryLock(5, Kind::Exclusive));
    one->unlock(5);
    EXPECT_TRUE(one->isHeldByOther(5));
    other->unlock(5);
    EXPECT_FALSE(one->isHeldByOther(5));

    EXPECT_TRUE(one->tryLock(5, Kind::Exclusive));
    EXPECT_FALSE(other->tryLock(5, Kind::Shared));
    other->unlock(5); // not his
    EXPECT_TRUE(held.contains(5));

    EXPECT_FALSE(one->tryLock(ShareLocks::ofAnotherStation, Kind::Shared));
    EXPECT_TRUE(one->isHeldByOther(ShareLocks::ofAnotherStation));

    EXPECT_TRUE(open()->tryLock(6, Kind::Exclusive));
    EXPECT_FALSE(held.contains(6)) << "who closes the file frees what he holds, and nothing else";
    EXPECT_TRUE(held.contains(5));
}
