#pragma once

#include "gameCore/home/production/Production.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

class ScrollItemsView;

/// The window in which the player chooses where the pavilion's disciple explores.
class SelectExploreView : public GameView {
public:
    static void Show(const BuildPtr& building);

private:
    DECLARED(SelectExploreView);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override;
    void OnClickBtnOk();

    Ref<ScrollItemsView> itemView;
    dulm::BuildData build;
};

}  // namespace tyrsk
