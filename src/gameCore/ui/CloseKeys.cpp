#include "gameCore/ui/CloseKeys.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/PointerRouter.h"
#include "engine/ui/UiRoot.h"
#include "gameCore/ui/GameQuickKeyManager.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

namespace {

/// Closes an open dropdown list, which lies above every window. Returns false when none is open.
bool CloseDropdown() {
    for (const Canvas* canvas : UiRoot::Instance().Canvases()) {
        Dropdown* dropdown = canvas->GetNode()->FindInParents<Dropdown>();
        if (!dropdown || !dropdown->IsOpen()) continue;
        dropdown->CloseList();
        return true;
    }
    return false;
}

void AddCloseKey(Node* window, const char* name, KeyCode key, const std::function<void()>& close) {
    QuickKey entry;
    entry.name = name;
    entry.keys = {key};
    entry.onkeyDown.Add(nullptr, [close] {
        if (!CloseDropdown()) close();
    });
    window->GetOrAdd<KeyCodeItem>()->AddKey(std::move(entry), false);
}

/// For a dialog inside a window and for a window of the login screen: while it is shown, Escape and the right mouse
/// button click its "btnClose".
class ClosedByKeys : public Component {
    void OnCreate() override {
        AddCloseKeys(GetNode(), [this] {
            const Node* close = GetNode()->FindDescendant("btnClose");
            if (close && close->IsActiveInHierarchy()) close->Require<Button>()->OnPointerClick({});
        });
    }
    void OnEnable() override { GiveKeysTo(GetNode()); }
};

COMPONENT(ClosedByKeys, Component) {}

/// For a window that opens by itself: only Escape closes it, because the player may be walking with the right mouse
/// button. The window also needs enableUseEcsape="false".
class ClosedByEscape : public Component {
    void OnCreate() override {
        AddEscapeKey(GetNode(), [this] { GetNode()->Require<GameView>()->Close(); });
    }
};

COMPONENT(ClosedByEscape, Component) {}

/// For the HUD, which never closes: Escape only closes an open dropdown list.
class ListsClosedByEscape : public Component {
    void OnCreate() override {
        AddEscapeKey(GetNode(), [] {});
    }
    void OnEnable() override { GiveKeysTo(GetNode()); }
};

COMPONENT(ListsClosedByEscape, Component) {}

/// For a screen that covers everything, such as a loading screen: windows below it receive no keys.
class HoldsKeys : public Component {
    void OnCreate() override { GetNode()->GetOrAdd<KeyCodeItem>(); }
    void OnEnable() override { GiveKeysTo(GetNode()); }
};

COMPONENT(HoldsKeys, Component) {}

}  // namespace

void AddEscapeKey(Node* window, const std::function<void()>& close) {
    AddCloseKey(window, "ESC", KeyCode::Escape, close);
}

void AddCloseKeys(Node* window, const std::function<void()>& close) {
    AddEscapeKey(window, close);
    AddCloseKey(window, "Mouse1", KeyCode::Mouse1, close);
}

void GiveKeysTo(Node* window) {
    PointerRouter::Instance().MarkNew(window);
    KeyCodeItem* item = window->Get<KeyCodeItem>();
    if (!item) return;
    if (auto keys = GameQuickKeyManager::Instance()) keys->SetTop(item);
}

void ReturnKeys(Node* window) {
    KeyCodeItem* item = window->Get<KeyCodeItem>();
    if (!item) return;
    if (auto keys = GameQuickKeyManager::Instance()) keys->RemoveView(item);
}

}  // namespace tyrsk
