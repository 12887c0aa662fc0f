#include "Zevrin.CoreModule/Lifetime.h"

#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/System.h"

namespace zevrin {

/// Keeps all states together in memory, because each frame checks thousands of them. This needs fewer cache lines.
struct Lifetime::Pool {
    static Pool& Instance() {
        static Pool& pool = *new Pool;  // never destroyed, because static objects may still use it
        return pool;
    }

    static constexpr size_t kBlock = 1024;
    std::vector<std::unique_ptr<State[]>> blocks;
    std::vector<State*> spare;
};

Lifetime::Lifetime(const Tracked* object) {
    if (!object || object->expired) return;
    if (!object->own.state) object->own.state = Begin();
    state = object->own.state;
    ++state->holders;
}

Lifetime::State* Lifetime::Begin() {
    Pool& pool = Pool::Instance();
    if (pool.spare.empty()) {
        State* const block = pool.blocks.emplace_back(new State[Pool::kBlock]).get();
        pool.spare.reserve(pool.blocks.size() * Pool::kBlock);  // so that Free never allocates
        for (size_t i = Pool::kBlock; i-- > 0;) pool.spare.push_back(block + i);
    }
    State* const state = pool.spare.back();
    pool.spare.pop_back();
    *state = {.holders = 1, .alive = true};
    return state;
}

void Lifetime::Free(State* state) {
    Pool::Instance().spare.push_back(state);
}

Tracked::~Tracked() {
    Expire();
}

void Tracked::Expire() {
    expired = true;
    if (own.state) own.state->alive = false;
}

void Tracked::Renew() {
    if (!own.state || own.state->holders == 1) return;
    own.state->alive = false;
    own = Lifetime();
}

void ThrowEmptyRef() {
    // The log needs the stack from here, because the exception is caught further up.
    Logger::Warn("use of an empty Ref:\n{0}", System::StackTrace());
    throw NullReferenceError("use of an empty Ref");
}

}  // namespace zevrin
