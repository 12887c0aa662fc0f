#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"

namespace zevrin {

/// A double-ended queue in a ring buffer. Unlike `std::deque`, it allocates memory only when it grows.
template <class T>
class Deque {
public:
    explicit Deque(int capacity = 8, float growFactor = 2) {
        if (capacity < 0) throw ArgumentOutOfRangeError("capacity");
        if (!(growFactor >= 1 && growFactor <= 10)) throw ArgumentOutOfRangeError("growFactor");
        mRing.resize(capacity);
        mGrowPercent = static_cast<int>(growFactor * 100);
    }

    int Count() const { return mCount; }
    int Capacity() const { return static_cast<int>(mRing.size()); }

    void Enqueue(T obj) {
        if (mCount == Capacity()) {
            SetCapacity(std::max(static_cast<int>(mRing.size() * mGrowPercent / 100), Capacity() + kMinimumGrow));
        }
        mRing[Slot(mCount++)] = std::move(obj);
    }

    /// Dequeue, DequeueLast, Peek and PeekLast throw `InvalidOperationError` when the queue is empty.
    T Dequeue() {
        RequireElement();
        --mCount;
        return std::exchange(mRing[std::exchange(mHead, Slot(1))], T());
    }
    T DequeueLast() {
        RequireElement();
        return std::exchange(mRing[Slot(--mCount)], T());
    }
    const T& Peek() const {
        RequireElement();
        return mRing[mHead];
    }
    const T& PeekLast() const {
        RequireElement();
        return mRing[Slot(mCount - 1)];
    }

    /// The element at index `i`, counted from the front.
    const T& GetElement(int i) const {
        if (i < 0 || i >= mCount) throw IndexOutOfRangeError("Deque::GetElement");
        return mRing[Slot(i)];
    }

    bool Contains(const T& obj) const {
        for (int i = 0; i < mCount; ++i) {
            if (mRing[Slot(i)] == obj) return true;
        }
        return false;
    }

    std::vector<T> ToArray() const {
        std::vector<T> elements;
        for (int i = 0; i < mCount; ++i) elements.push_back(mRing[Slot(i)]);
        return elements;
    }

    void SetCapacity(int capacity) {
        if (capacity < mCount) throw ArgumentOutOfRangeError("capacity");
        std::vector<T> ring(capacity);
        for (int i = 0; i < mCount; ++i) ring[i] = std::move(mRing[Slot(i)]);
        mRing = std::move(ring);
        mHead = 0;
    }

    void TrimToSize() { SetCapacity(mCount); }

    void Clear() {
        while (mCount > 0) Dequeue();
    }

private:
    static constexpr int kMinimumGrow = 4;

    int Slot(int i) const { return mHead + i < Capacity() ? mHead + i : mHead + i - Capacity(); }

    void RequireElement() const {
        if (mCount == 0) throw InvalidOperationError("the deque is empty");
    }

    std::vector<T> mRing;
    int mHead = 0;
    int mCount = 0;
    int mGrowPercent = 0;
};

}  // namespace zevrin
