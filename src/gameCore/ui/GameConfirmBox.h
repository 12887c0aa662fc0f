#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class GameConfirmBoxManager;

/// The base of the small modal dialogs of the game (docs/windows.md). One is made once, and closing only hides it.
class GameConfirmBox : public Component {
public:
    /// Keeps the box's place among the others.
    void Open();
    /// Runs in full on a closed box too.
    void Close();
    virtual void OnClosed() {}

    bool closeOnClickOutArea = false;

private:
    /// Null for a box that is not a manager's child.
    GameConfirmBoxManager* Manager() const;
};

}  // namespace tyrsk
