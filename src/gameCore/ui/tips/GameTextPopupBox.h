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

/// The text tooltip, GameUI's `textPopupBox`: a description, and a small text in the corner. It hides shortly after the
/// next press on the interface, unless that press shows it again.
class GameTextPopupBox : public BoxPart {
public:
    /// Puts the panel's `pivot` at the screen point `sp`, then moves the panel up or down to keep it on the screen.
    void ShowItem(std::string_view descStr, std::string_view lockStr, Vec2 sp, Vec2 pivot);
    /// The panel extends from `sp` towards the middle of the screen.
    void ShowItem(std::string_view descStr, std::string_view lockStr, Vec2 sp);
    /// The panel opens beside `src`, on the side nearer to the middle of the screen.
    void ShowItem(std::string_view descStr, std::string_view lockStr, const Box* src);
    /// These two describe an item (with its bind state in the corner) and an item template. `where` takes the position
    /// arguments of any overload above.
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
