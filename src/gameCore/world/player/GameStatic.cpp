#include "gameCore/world/player/GameStatic.h"

#include "Zevrin.CoreModule/Logger.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Node.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameCore/data/GameEvents.h"

namespace tyrsk {
namespace {

void ForgetCarriedState() {
    if (const auto keeper = GameStatic::Instance()) keeper->mLogicState.reset();
}

}  // namespace

COMPONENT(GameStatic, Component) {}

Ref<GameStatic> GameStatic::Instance() {
    return SceneInstance<GameStatic>::Get();
}

void GameStatic::CreateInstance(const LayoutTemplate& layout) {
    if (Instance()) {
        Logger::Error("GameStatic CreateInstance failed! Instance Existed!");
        return;
    }
    Node* const root = layout.Instantiate();
    SceneInstance<GameStatic>::Set(root->Get<GameStatic>());
    if (Instance()) {
        root->KeepAcrossScenes();
    } else {
        Logger::Error("GameStatic CreateInstance failed! can't find component[GameStatic]");
    }
}

ON(NewEntry) {
    ForgetCarriedState();
}

ON(LeavingServer) {
    ForgetCarriedState();
}

}  // namespace tyrsk
