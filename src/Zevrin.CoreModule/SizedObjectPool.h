#pragma once

#include <atomic>
#include <cassert>
#include <memory>
#include <vector>

namespace zevrin {

/// A lock-free pool of at most `size` unused objects. It does not reset objects, and deletes those that do not fit.
template <class T>
class SizedObjectPool {
public:
    explicit SizedObjectPool(size_t size) : mSlots(size) {}
    ~SizedObjectPool() {
        for (auto& slot : mSlots) delete slot.load();
    }

    std::unique_ptr<T> Allocate() {
        for (auto& slot : mSlots) {
            if (T* item = slot.exchange(nullptr)) return std::unique_ptr<T>(item);
        }
        return std::make_unique<T>();
    }

    void Free(std::unique_ptr<T> obj) {
        assert(obj && "freeing null?");
        T* item = obj.release();
        for (auto& slot : mSlots) {
            T* held = nullptr;
            if (slot.compare_exchange_strong(held, item)) return;
            assert(held != item && "freeing twice?");
        }
        delete item;
    }

private:
    std::vector<std::atomic<T*>> mSlots;
};

}  // namespace zevrin
