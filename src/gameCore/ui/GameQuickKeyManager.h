#pragma once

#include <vector>

#include "gameCore/ui/KeyCodeItem.h"

namespace tyrsk {

/// Checks the keyboard shortcuts once a frame, except while the left mouse button is held. The shortcuts of the top
/// view are checked only if no global one acted.
class GameQuickKeyManager : public Component {
public:
    /// Created on first use. Empty when the client is quitting.
    static Ref<GameQuickKeyManager> Instance();

    void PushView(KeyCodeItem* item);
    void RemoveView(KeyCodeItem* item);
    void SetTop(KeyCodeItem* item);

    /// Copies the item's current shortcuts to the global ones. Later changes of the item have no effect.
    void PushView(GlobalKeyCodeItem* item);
    /// For each shortcut of the item, removes the first global shortcut with the same keys.
    void RemoveView(GlobalKeyCodeItem* item);

    /// These three return whether all keys were pressed in this frame, are held, or were released in this frame. True
    /// for an empty list.
    static bool CheckKeysDown(const std::vector<KeyCode>& keys);
    static bool CheckKeys(const std::vector<KeyCode>& keys);
    static bool CheckKeysUp(const std::vector<KeyCode>& keys);

private:
    void OnUpdate() override;
    void OnDestroy() override;
    const KeyCodeItem* Top() const;
    /// Returns whether any shortcut acted. Takes a copy, because a handler may change the original list.
    bool Check(std::vector<QuickKey> entries);

    std::vector<Ref<KeyCodeItem>> allView;
    std::vector<QuickKey> globalKeyEvents;
    bool bHold = false;  // true while a shortcut is held, so that its onkeyUp is not missed
};

}  // namespace tyrsk
