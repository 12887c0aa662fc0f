#pragma once

#include <string>
#include <vector>

#include "engine/input/KeyCode.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// One key combination and what it does.
struct QuickKey {
    /// Tells the entries of one list apart.
    std::string name;
    /// All of them make up the combination.
    std::vector<KeyCode> keys;
    Event<> onkeyDown;
    Event<> onkeyUp;
    Event<> onkeyHold;
};

/// A list of combinations. It does nothing until it is given to GameQuickKeyManager.
class QuickKeyList : public Component {
public:
    static bool IsSameKeys(const std::vector<KeyCode>& keys1, const std::vector<KeyCode>& keys2) {
        return keys1 == keys2;
    }

    /// Removes every entry with exactly these keys in this order.
    void RemoveKey(std::vector<KeyCode> keys);
    std::vector<QuickKey>& GetQuickKeys() { return keyEvents; }

    std::vector<QuickKey> keyEvents;
};

/// The combinations of one view.
class KeyCodeItem : public QuickKeyList {
public:
    /// An entry whose name is taken is added only with `bForce`, beside the other.
    void AddKey(QuickKey key, bool bForce);

    bool enableKey = true;
};

/// Combinations that work everywhere.
class GlobalKeyCodeItem : public QuickKeyList {
public:
    /// An entry whose name is taken is added only with `bForce`, in place of the other.
    void AddKey(QuickKey key, bool bForce);
};

}  // namespace tyrsk
