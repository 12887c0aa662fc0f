#pragma once

#include <vector>

#include "gameCore/ui/KeyCodeItem.h"

namespace tyrsk {

/// Checks the keyboard shortcuts once a frame: the global ones, and when none of those acted, those of the view that
/// lies on top.
class GameQuickKeyManager : public Component {
public:
    /// Made on first use; empty once the client is quitting.
    static Ref<GameQuickKeyManager> Instance();

    void PushView(KeyCodeItem* item);
    void RemoveView(KeyCodeItem* item);
    void SetTop(KeyCodeItem* item);

    /// Takes the entries that the item has now.
    void PushView(GlobalKeyCodeItem* item);
    /// Removes, for each of the item's entries, the first global one with the same keys.
    void RemoveView(GlobalKeyCodeItem* item);

    /// Every key went down in this frame, is held, or came up in this frame; true for no keys.
    static bool CheckKeysDown(const std::vector<KeyCode>& keys);
    static bool CheckKeys(const std::vector<KeyCode>& keys);
    static bool CheckKeysUp(const std::vector<KeyCode>& keys);

private:
    void OnUpdate() override;
    void OnDestroy() override;
    const KeyCodeItem* Top() const;
    /// Returns whether any entry acted. The list is a copy, so a handler may change the one that it came from.
    bool Check(std::vector<QuickKey> entries);

    std::vector<Ref<KeyCodeItem>> allView;
    std::vector<QuickKey> globalKeyEvents;
    bool bHold = false;  // keeps the checks going in the frame of a release, when no key is held
};

}  // namespace tyrsk
