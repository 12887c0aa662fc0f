#include "gameCore/ui/KeyCodeItem.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Declare.h"

namespace tyrsk {

STRUCT(QuickKey) {
    FIELD(name, keys, onkeyDown, onkeyUp, onkeyHold);
}

COMPONENT(QuickKeyList, Component) {
    FIELD(keyEvents);
}

COMPONENT(KeyCodeItem, QuickKeyList) {
    FIELD(enableKey);
}

COMPONENT(GlobalKeyCodeItem, QuickKeyList) {}

void QuickKeyList::RemoveKey(std::vector<KeyCode> keys) {
    std::erase_if(keyEvents, [&](const QuickKey& entry) { return IsSameKeys(entry.keys, keys); });
}

void KeyCodeItem::AddKey(QuickKey key, bool bForce) {
    const bool taken = std::ranges::find(keyEvents, key.name, &QuickKey::name) != keyEvents.end();
    if (bForce || !taken) keyEvents.push_back(std::move(key));
}

void GlobalKeyCodeItem::AddKey(QuickKey key, bool bForce) {
    if (const auto taken = std::ranges::find(keyEvents, key.name, &QuickKey::name); taken != keyEvents.end()) {
        if (!bForce) return;
        keyEvents.erase(taken);
    }
    keyEvents.push_back(std::move(key));
}

}  // namespace tyrsk
