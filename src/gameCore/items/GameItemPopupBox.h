#pragma once

#include <string_view>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class Box;
class Label;
}  // namespace engine

namespace tyrsk {

/// The item tooltip. AppGUI has one of its own for plain texts, in every scene.
class GameItemPopupBox : public Component {
public:
    // TODO(items): ShowItem, the menu, and hiding after a press elsewhere

    /// Opens from the screen point towards the middle of the screen. Nothing when both texts are empty.
    void ShowText(std::string_view tittle, std::string_view desc, Vec2 sp);
    void Hide() { SetActive(false); }

private:
    DECLARED(GameItemPopupBox);

    Ref<Box> popupPanel;
    Ref<Label> itemName;
    Ref<Label> itemPropDesc;
    float minHeight = 130;
    float maxHeight = 560;
};

}  // namespace tyrsk
