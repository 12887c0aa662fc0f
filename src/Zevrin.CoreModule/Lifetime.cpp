#include "Zevrin.CoreModule/Lifetime.h"

#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"

namespace zevrin {

/// All states lie together: a frame asks after thousands of them, and so fetches few cache lines.
struct Lifetime::Pool {
    static Pool& Instance() {
        static Pool& pool = *new Pool;  // outlives every other static object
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
        pool.spare.reserve(pool.blocks.size() * Pool::kBlock);  // so that giving back never allocates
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
    throw NullReferenceError("use of an empty Ref");
}

}  // namespace zevrin
