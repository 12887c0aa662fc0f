#pragma once

#include "gameCore/ui/GameView.h"

namespace engine {
class Toggle;
}

namespace tyrsk {

class ScrollItemsView;

/// The item templates that have a devour rule, beside the devour window. One button devours all that they name.
class DevourRuleView : public GameView {
public:
    void OnOpend() override { LoadItems(); }
    void LoadItems();
    void DeleteRule(int32_t tmplId);

private:
    DECLARED(DevourRuleView);

    void OnDevourClicked();
    void OnCloseClicked();

    Ref<ScrollItemsView> itemGrid;
    /// On: the rules also take items that are not bound.
    Ref<Toggle> toggleNotBind;
};

}  // namespace tyrsk
