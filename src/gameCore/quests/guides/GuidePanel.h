#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"
#include "gameCore/quests/tracker/PanelFold.h"

namespace tyrsk {

/// The HUD's line of advice. It replaces the quest panel when quests are switched off.
class GuidePanel : public Component {
public:
    static constexpr char SaveKey[] = "kGuidePanel-ST";

    /// Whether the table PlayerGuide is empty, or its last row is for players of a lower level.
    static bool IsNoGuide();
    /// Hides the panel if IsNoGuide returns true. Returns whether it did.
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
