#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Caches.h"
#include "Zevrin.CoreModule/Deque.h"
#include "Zevrin.CoreModule/ObjectPool.h"
#include "Zevrin.CoreModule/SizedObjectPool.h"
#include "support/core/LogCapture.h"

namespace zevrin {
namespace {

using testing::ElementsAre;

TEST(ObjectPool, KeepsOneObjectMoreThanItsCapacityAndLogsFurtherOnes) {
    for (const auto& [asked, capacity] : {std::pair{1, 2}, {16, 16}, {1024, 512}}) {
        LogCapture log;
        int resets = 0;
        ObjectPool<int> pool(
            {}, {}, [&](int&) { ++resets; }, asked);
        for (int i = 0; i < capacity + 2; ++i) EXPECT_EQ(pool.Put(std::make_unique<int>(i)), i <= capacity);
        EXPECT_FALSE(pool.Put(nullptr));
        EXPECT_FALSE(pool.TryPut(std::make_unique<int>()));

        EXPECT_EQ(resets, capacity + 1);
        EXPECT_EQ(pool.ToString(), Format("ObjectPool<int>[size = {0}]", capacity + 1));
        EXPECT_THAT(log.TakeErrors(), ElementsAre(Format("ObjectPool<int> is full!! capacity = {0}", capacity),
                                                  "ObjectPool<int> put null!"));
        EXPECT_EQ(*pool.Get(), capacity);
        pool.Clear();
        EXPECT_EQ(pool.Get(), nullptr);
    }
}

TEST(ObjectPool, PreparesOnlyReusedObjects) {
    ObjectPool<int> pool([] { return std::make_unique<int>(0); }, [](int& uses) { ++uses; });
    EXPECT_EQ(*pool.Rent(), 0);
    EXPECT_EQ(*pool.Rent(), 1);
}

TEST(Caches, ReturnEmptyContainersThatKeepTheirMemory) {
    ListCache<int>::Get()->resize(100);
    EXPECT_TRUE(ListCache<int>::Get()->empty());
    EXPECT_GE(ListCache<int>::Get()->capacity(), 100u);

    auto stream = MemoryStreamCache::Get();
    stream->resize(1000);
    EXPECT_TRUE(MemoryStreamCache::Release(std::move(stream)));
    EXPECT_TRUE(MemoryStreamCache::Get()->empty());

    auto builder = StringBuilderCache::Acquire(64);
    *builder += "old";
    EXPECT_EQ(StringBuilderCache::GetAndRelease(std::move(builder)), "old");
    builder = StringBuilderCache::Acquire(2000);
    EXPECT_EQ(*builder, "");
    EXPECT_FALSE(StringBuilderCache::Release(std::move(builder)));
    EXPECT_LT(StringBuilderCache::Acquire(64)->capacity(), 2000u);
}

TEST(SizedObjectPool, HoldsAtMostItsSize) {
    SizedObjectPool<int> pool(2);
    for (const int value : {1, 2, 3}) pool.Free(std::make_unique<int>(value));
    for (const int value : {1, 2, 0}) EXPECT_EQ(*pool.Allocate(), value);
}

TEST(Deque, KeepsItsOrderWhenItGrows) {
    Deque<int> deque(0);
    EXPECT_THROW(deque.Dequeue(), InvalidOperationError);
    for (const int value : {1, 2, 3, 4}) deque.Enqueue(value);
    EXPECT_EQ(deque.Dequeue(), 1);
    deque.Enqueue(5);
    EXPECT_EQ(deque.Capacity(), 4);
    EXPECT_EQ(deque.PeekLast(), 5);
    for (const int value : {6, 7}) deque.Enqueue(value);
    EXPECT_EQ(deque.Capacity(), 8);
    EXPECT_EQ(deque.DequeueLast(), 7);
    deque.TrimToSize();
    EXPECT_THAT(deque.ToArray(), ElementsAre(2, 3, 4, 5, 6));
    EXPECT_FALSE(deque.Contains(7));
    EXPECT_THROW(deque.SetCapacity(4), ArgumentOutOfRangeError);
}

}  // namespace
}  // namespace zevrin
