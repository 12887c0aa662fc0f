#pragma once

#include <cstdint>
#include <vector>

namespace engine {

/// The live components of one kind, in no particular order. Adding and removing take constant time. T needs a member
/// `int32_t liveSlot` with the initial value -1, which stores its place in the list.
template <class T>
class LiveList {
public:
    void Add(T* item) {
        if (item->liveSlot >= 0) return;
        item->liveSlot = int32_t(items.size());
        items.push_back(item);
    }

    void Remove(T* item) {
        if (item->liveSlot < 0) return;
        items[size_t(item->liveSlot)] = items.back();
        items.back()->liveSlot = item->liveSlot;
        items.pop_back();
        item->liveSlot = -1;
    }

    const std::vector<T*>& Items() const { return items; }

private:
    std::vector<T*> items;
};

}  // namespace engine
