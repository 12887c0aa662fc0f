#include "Zevrin.CoreModule/Runtime.h"

#include <algorithm>
#include <atomic>
#include <utility>

#include "Zevrin.CoreModule/Errors.h"

namespace zevrin {

constinit thread_local Runtime* Runtime::current = nullptr;

// All existing runtimes of this thread. They may be destroyed in any order.
static thread_local std::vector<Runtime*> living;

static Runtime* IfLiving(Runtime* runtime) {
    if (std::ranges::find(living, runtime) != living.end()) return runtime;
    return living.empty() ? nullptr : living.back();
}

Runtime::Scope::Scope(Runtime& runtime) : previous(std::exchange(current, &runtime)) {}

Runtime::Scope::~Scope() {
    current = previous;
}

Runtime::Runtime() : previous(std::exchange(current, this)) {
    living.push_back(this);
}

Runtime::~Runtime() {
    Runtime* const outer = std::exchange(current, this);
    while (!shutdownSteps.empty()) {
        const auto stop = shutdownSteps.back();
        shutdownSteps.pop_back();
        stop();
    }
    while (!owned.empty()) Destroy(owned.back().slot);
    std::erase(living, this);
    current = outer == this ? IfLiving(previous) : outer;
}

size_t Runtime::NextSlot() {
    static std::atomic<size_t> count = 0;
    return count++;
}

void Runtime::ThrowNoRuntime() {
    throw InvalidOperationError("this thread has no Runtime");
}

void Runtime::Adopt(size_t slot, void* instance, void (*destroy)(void*)) {
    if (slot >= slots.size()) slots.resize(slot + 1);
    slots[slot] = instance;
    owned.push_back({slot, destroy});
}

void Runtime::Destroy(size_t slot) {
    const auto entry = std::ranges::find(owned, slot, &Owned::slot);
    if (entry == owned.end()) return;
    const auto destroy = entry->destroy;
    owned.erase(entry);
    // Clears the slot last, because members of the instance may still access it while they are destroyed.
    destroy(slots[slot]);
    slots[slot] = nullptr;
}

}  // namespace zevrin
