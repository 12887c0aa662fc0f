/*
 * Keeps the creator and the module it made in one shared state, from which Current serves all
 * callers.
 */
#include "gameBase/HotFix.h"

#include <utility>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Engine.h"

namespace tyrsk {
namespace {

struct HotFixState : Singleton<HotFixState> {
    HotFix::Creator hotFixCreatorFunc;
    Ref<HotFix::IHotFixImpl> current;
};

}  // namespace

Ref<HotFix::IHotFixImpl> HotFix::Current() {
    HotFixState& state = HotFixState::Instance();
    // While the reference is empty, each call tries the creator again, except when the engine is
    // quitting.
    if (!state.current && state.hotFixCreatorFunc && !Engine::Instance().IsQuitting()) {
        state.current = state.hotFixCreatorFunc();
    }
    return state.current;
}

void HotFix::SetHotFixCreator(Creator creator) {
    HotFixState::Instance().hotFixCreatorFunc = std::move(creator);
}

}  // namespace tyrsk
