#include "gameCore/ui/GameQuickKeyManager.h"

#include <algorithm>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/input/Input.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Node.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/PointerRouter.h"

namespace tyrsk {
namespace {

struct QuickKeyState : Singleton<QuickKeyState> {
    Ref<GameQuickKeyManager> instance;
    bool applicationIsQuit = false;
};

}  // namespace

Ref<GameQuickKeyManager> GameQuickKeyManager::Instance() {
    QuickKeyState& state = QuickKeyState::Instance();
    if (!state.instance && !state.applicationIsQuit && !Engine::Instance().IsQuitting()) {
        Node* node = Node::Create("GameQuickKeyManager");
        node->KeepAcrossScenes();
        state.instance = node->Add<GameQuickKeyManager>();
    }
    return state.instance;
}

void GameQuickKeyManager::OnDestroy() {
    QuickKeyState::Instance().applicationIsQuit = true;
}

void GameQuickKeyManager::PushView(KeyCodeItem* item) {
    allView.emplace_back(item);
}

void GameQuickKeyManager::RemoveView(KeyCodeItem* item) {
    // A logout destroys the views but not this manager, so drop the dead entries.
    std::erase_if(allView, [](const Ref<KeyCodeItem>& listed) { return !listed; });
    if (const auto found = std::ranges::find(allView, item, &Ref<KeyCodeItem>::Get); found != allView.end()) {
        allView.erase(found);
    }
}

void GameQuickKeyManager::SetTop(KeyCodeItem* item) {
    RemoveView(item);
    PushView(item);
}

void GameQuickKeyManager::PushView(GlobalKeyCodeItem* item) {
    globalKeyEvents.insert(globalKeyEvents.end(), item->keyEvents.begin(), item->keyEvents.end());
}

void GameQuickKeyManager::RemoveView(GlobalKeyCodeItem* item) {
    for (const QuickKey& entry : item->keyEvents) {
        const auto found = std::ranges::find(globalKeyEvents, entry.keys, &QuickKey::keys);
        if (found != globalKeyEvents.end()) globalKeyEvents.erase(found);
    }
}

bool GameQuickKeyManager::CheckKeysDown(const std::vector<KeyCode>& keys) {
    return std::ranges::all_of(keys, Input::GetKeyDown);
}

bool GameQuickKeyManager::CheckKeys(const std::vector<KeyCode>& keys) {
    return std::ranges::all_of(keys, Input::GetKey);
}

bool GameQuickKeyManager::CheckKeysUp(const std::vector<KeyCode>& keys) {
    return std::ranges::all_of(keys, Input::GetKeyUp);
}

void GameQuickKeyManager::OnUpdate() {
    if (!Input::AnyKey() && !bHold) return;
    if (Input::GetMouseButton(MouseButton::Left)) return;
    if (Check(globalKeyEvents)) return;
    const KeyCodeItem* top = Top();
    if (top && top->enableKey && !PointerRouter::Instance().IsNew(top->GetNode())) Check(top->keyEvents);
}

/// Returns the top one of the shown items. The latest opened item may lie below another, and closed items stay in the
/// list.
const KeyCodeItem* GameQuickKeyManager::Top() const {
    const KeyCodeItem* top = nullptr;
    for (const Ref<KeyCodeItem>& item : allView) {
        if (!item || !item->GetNode()->IsActiveInHierarchy()) continue;
        if (!top || LiesAbove(item->GetNode(), top->GetNode())) top = item.Get();
    }
    return top;
}

bool GameQuickKeyManager::Check(std::vector<QuickKey> entries) {
    bool handled = false;
    for (QuickKey& entry : entries) {
        if (CheckKeysDown(entry.keys)) {
            handled = true;
            entry.onkeyDown();
        }
        if (CheckKeys(entry.keys)) {
            handled = bHold = true;
            entry.onkeyHold();
        }
        if (CheckKeysUp(entry.keys)) {
            handled = true;
            bHold = false;
            entry.onkeyUp();
        }
    }
    return handled;
}

}  // namespace tyrsk
