#pragma once

#include <deque>

#include "engine/scene/Node.h"
#include "gameCore/items/HeldItem.h"

namespace engine {
class Label;
}

namespace tyrsk {

class IconImage;

/// Offers new items for use, one kind at a time. GameUI::ShowUseItemRemind adds the items.
class UseItemRemind : public Component {
public:
    void Show(const std::shared_ptr<GameItemGrid>& ig);
    /// Also discards the waiting items.
    void Hide();

private:
    DECLARED(UseItemRemind);

    void OnUpdate() override { RefreshRemind(); }
    void PushItem(const std::shared_ptr<GameItemGrid>& ig);
    /// Discards the shown item and the waiting items if they have left the bag or are no longer worth an offer. If no
    /// item is shown then, shows the next waiting item.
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
