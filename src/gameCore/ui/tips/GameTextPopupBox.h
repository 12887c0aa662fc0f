#pragma once

#include <string_view>

#include "engine/ui/BoxPart.h"
#include "gameBase/Prelude.h"

namespace config {
struct ItemTmpl;
}

namespace engine {
class Label;
}

namespace tyrsk {

class GameItemGrid;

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
    /// Describe an item, with its bind state in the corner, or a kind of item. `where` is any of the three above.
    void ShowItem(const GameItemGrid& slot, const auto&... where) {
        ShowItem(TextOf(slot), LockTextOf(slot), where...);
    }
    void ShowItem(const config::ItemTmpl& tmpl, const auto&... where) { ShowItem(TextOf(tmpl), "", where...); }

    void Hide();
    void DelayHide(float delayTime);
    void CancelDelayHide() { hideDelayTime = kNoHide; }

private:
    DECLARED(GameTextPopupBox);
    static constexpr float kNoHide = -1;

    static std::string TextOf(const GameItemGrid& slot);
    static std::string TextOf(const config::ItemTmpl& tmpl);
    static std::string LockTextOf(const GameItemGrid& slot);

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
