#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class GameConfirmBoxManager;

/// The base class of the game's small modal dialogs (docs/windows.md). A box is created once; closing only hides it.
class GameConfirmBox : public Component {
public:
    /// Does not move the box above the other boxes.
    void Open();
    /// Calls OnClosed even when the box is already closed.
    void Close();
    virtual void OnClosed() {}

    bool closeOnClickOutArea = false;

private:
    /// Returns null when the box's parent is not a GameConfirmBoxManager.
    GameConfirmBoxManager* Manager() const;
};

}  // namespace tyrsk
