#pragma once

#include <string>
#include <vector>

#include "engine/input/KeyCode.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A keyboard shortcut: a combination of keys and its handlers.
struct QuickKey {
    /// Identifies the shortcut within its list.
    std::string name;
    /// The keys that must be pressed together.
    std::vector<KeyCode> keys;
    Event<> onkeyDown;
    Event<> onkeyUp;
    Event<> onkeyHold;
};

/// A list of shortcuts. It has no effect until it is passed to GameQuickKeyManager.
class QuickKeyList : public Component {
public:
    static bool IsSameKeys(const std::vector<KeyCode>& keys1, const std::vector<KeyCode>& keys2) {
        return keys1 == keys2;
    }

    /// Removes every shortcut with exactly these keys, in this order.
    void RemoveKey(std::vector<KeyCode> keys);
    std::vector<QuickKey>& GetQuickKeys() { return keyEvents; }

    std::vector<QuickKey> keyEvents;
};

/// The shortcuts of one view.
class KeyCodeItem : public QuickKeyList {
public:
    /// Adds a shortcut. If the list already has one with this name, does nothing unless `bForce` is true.
    void AddKey(QuickKey key, bool bForce);

    bool enableKey = true;
};

/// Shortcuts that work everywhere.
class GlobalKeyCodeItem : public QuickKeyList {
public:
    /// Adds a shortcut. If the list already has one with this name, replaces it when `bForce` is true, and otherwise
    /// does nothing.
    void AddKey(QuickKey key, bool bForce);
};

}  // namespace tyrsk
