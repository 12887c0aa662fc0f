#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"
#include "gameCore/quests/tracker/PanelFold.h"

namespace tyrsk {

/// The HUD's line of advice. It replaces the quest panel when quests are switched off.
class GuidePanel : public Component {
public:
    static constexpr char SaveKey[] = "kGuidePanel-ST";

    /// Whether the player's level is above the last row of the table PlayerGuide, or the table is empty.
    static bool IsNoGuide();
    /// Hides the panel if there is no guide for the player. Returns whether it did.
    bool TryClose();

    void Fold();
    void Expand();
    void Turn() { IsPanelFolded(GetNode()) ? Expand() : Fold(); }
    void ResetState();

private:
    void OnEnable() override { ResetState(); }
    void OnStart() override { TryClose(); }
};

}  // namespace tyrsk
