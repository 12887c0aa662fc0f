#include "gameCore/world/player/GameStatic.h"

#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Node.h"

namespace tyrsk {
namespace {

struct GameStaticState : Singleton<GameStaticState> {
    Ref<GameStatic> instance;
};

}  // namespace

COMPONENT(GameStatic, Component) {}

Ref<GameStatic> GameStatic::Instance() {
    const GameStaticState* state = GameStaticState::TryInstance();
    return state ? state->instance : nullptr;
}

void GameStatic::CreateInstance(const LayoutTemplate& layout) {
    if (Instance()) {
        Logger::Error("GameStatic CreateInstance failed! Instance Existed!");
        return;
    }
    Node* const root = layout.Instantiate();
    GameStaticState::Instance().instance = root->Get<GameStatic>();
    if (Instance()) {
        root->KeepAcrossScenes();
    } else {
        Logger::Error("GameStatic CreateInstance failed! can't find component[GameStatic]");
    }
}

}  // namespace tyrsk
