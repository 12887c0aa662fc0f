#include "Zevrin.CoreModule/Lifetime.h"

#include "Zevrin.CoreModule/Errors.h"

namespace zevrin {

Lifetime::Lifetime(const Tracked* object) {
    if (!object || object->expired) return;
    if (!object->own.state) object->own.state = new State{.holders = 1, .alive = true};
    state = object->own.state;
    ++state->holders;
}

void Lifetime::Free(State* state) {
    delete state;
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
