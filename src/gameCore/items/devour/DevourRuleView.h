#pragma once

#include "gameCore/ui/GameView.h"

namespace engine {
class Toggle;
}

namespace tyrsk {

class ScrollItemsView;

/// Lists the item templates that have a devour rule, beside the devour window. Its button devours all matching items of
/// the bag.
class DevourRuleView : public GameView {
public:
    void OnOpend() override { LoadItems(); }
    void OnClosed() override;
    void LoadItems();
    void DeleteRule(int32_t tmplId);

private:
    DECLARED(DevourRuleView);

    void OnDevourClicked();

    Ref<ScrollItemsView> itemGrid;
    /// When on, the rules also apply to items that are not bound.
    Ref<Toggle> toggleNotBind;
};

}  // namespace tyrsk
