#include "gameCore/ui/CloseKeys.h"

#include "gameCore/ui/GameQuickKeyManager.h"

namespace tyrsk {

namespace {

void AddCloseKey(Node* window, const char* name, KeyCode key, const std::function<void()>& close) {
    QuickKey entry;
    entry.name = name;
    entry.keys = {key};
    entry.onkeyDown.Add(nullptr, close);
    window->GetOrAdd<KeyCodeItem>()->AddKey(std::move(entry), false);
}

}  // namespace

void AddEscapeKey(Node* window, const std::function<void()>& close) {
    AddCloseKey(window, "ESC", KeyCode::Escape, close);
}

void AddCloseKeys(Node* window, const std::function<void()>& close) {
    AddEscapeKey(window, close);
    AddCloseKey(window, "Mouse1", KeyCode::Mouse1, close);
}

void GiveKeysTo(Node* window) {
    KeyCodeItem* item = window->Get<KeyCodeItem>();
    if (!item) return;
    if (auto keys = GameQuickKeyManager::Instance()) keys->SetTop(item);
}

}  // namespace tyrsk
