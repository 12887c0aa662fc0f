#pragma once

#include <deque>

#include "engine/scene/Node.h"
#include "gameCore/items/HeldItem.h"

namespace engine {
class Label;
}

namespace tyrsk {

class IconImage;

/// Offers newly gained items for use, one kind at a time. GameUI::ShowUseItemRemind feeds it.
class UseItemRemind : public Component {
public:
    void Show(const std::shared_ptr<GameItemGrid>& ig);
    /// Also forgets the items that wait.
    void Hide();

private:
    DECLARED(UseItemRemind);

    void OnUpdate() override { RefreshRemind(); }
    void PushItem(const std::shared_ptr<GameItemGrid>& ig);
    /// Moves on once nothing is on show, or the item on show has left the bag.
    void RefreshRemind();
    void ShowUsage(const GameItemGrid& ig);
    void Next();
    void OnUseClicked();
    void OnIgnoreClick();
    void OnItemIconClicked();

    Ref<IconImage> itemIcon;
    Ref<Label> buttonText, count;
    std::deque<HeldItem> remindItemGrids;
    HeldItem curItem;
    int32_t curItemCount = 1;
};

}  // namespace tyrsk
