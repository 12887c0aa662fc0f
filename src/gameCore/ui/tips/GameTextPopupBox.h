#pragma once

#include <string_view>

#include "engine/ui/BoxPart.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// The text tooltip, GameUI's `textPopupBox`: a description, and a small text in the corner. It hides shortly after
/// the next press on the interface, unless that shows it again.
class GameTextPopupBox : public BoxPart {
public:
    /// Puts the panel's `pivot` at the screen point, and then moves it up or down as far as it takes to be on screen.
    void ShowItem(std::string_view descStr, std::string_view lockStr, Vec2 sp, Vec2 pivot);
    /// Opens from the point towards the middle of the screen.
    void ShowItem(std::string_view descStr, std::string_view lockStr, Vec2 sp);
    /// Opens on the side of `src` that faces the middle of the screen, level with its outer edge.
    void ShowItem(std::string_view descStr, std::string_view lockStr, const Box* src);
    // TODO(items): the same three for a GameItemGrid (ItemPopupTextBuilder::Build, with LockStateNames of its bind
    // state in the corner) and for an ItemTmpl (GetItemTmplPopupShowText, with an empty corner)

    void Hide();
    void DelayHide(float delayTime);
    void CancelDelayHide() { hideDelayTime = kNoHide; }

private:
    DECLARED(GameTextPopupBox);
    static constexpr float kNoHide = -1;

    void OnUpdate() override;
    void FitVertically();

    Ref<Box> popupPanel;
    Ref<Label> descText;
    Ref<Label> cornerText;
    float minHeight = 150;
    float hideDelayTime = kNoHide;
    int64_t shownFrame = -1;
};

}  // namespace tyrsk
