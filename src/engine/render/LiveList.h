#pragma once

#include <cstdint>
#include <vector>

namespace engine {

/// The live components of one kind, in no particular order. Adding and removing take constant time. T needs a member
/// `int32_t liveSlot_` with the initial value -1, which stores its place in the list.
template <class T>
class LiveList {
public:
    void Add(T* item) {
        if (item->liveSlot_ >= 0) return;
        item->liveSlot_ = int32_t(items_.size());
        items_.push_back(item);
    }

    void Remove(T* item) {
        if (item->liveSlot_ < 0) return;
        items_[size_t(item->liveSlot_)] = items_.back();
        items_.back()->liveSlot_ = item->liveSlot_;
        items_.pop_back();
        item->liveSlot_ = -1;
    }

    const std::vector<T*>& Items() const { return items_; }

private:
    std::vector<T*> items_;
};

}  // namespace engine
