#include "gameCore/home/production/SelectExploreView.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameConfigs/tables/Forging.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/ui/CloseUnless.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/PointerTips.h"

namespace tyrsk {

class SelectExploreItem : public ScrollItemsViewItem {
    DECLARED(SelectExploreItem);

    void OnItemSourceChanged() override {
        const config::Forging& forging = *Item<config::Forging>();
        textDesc->SetText(forging.label1);
        reward->SetItemTmpl(forging.forgingShowItemId);
        hoverInfo->SetFloatInfo(forging.label1, forging.costText);
    }

    Ref<Label> textDesc;
    Ref<ItemTmplImage> reward;
    Ref<FloatInfo> hoverInfo;
};

COMPONENT(SelectExploreItem, ScrollItemsViewItem) {
    FIELD(textDesc, reward, hoverInfo);
}

COMPONENT(SelectExploreView, GameView) {
    FIELD(itemView);
    HANDLER(OnClickBtnOk);
}

void SelectExploreView::Show(const BuildPtr& building) {
    GameUI::Open("SelectExploreView", building);
}

bool SelectExploreView::OnBeforeOpen(const Any& param) {
    const auto* given = ParamAs<BuildPtr>(param);
    if (given && *given) build = **given;
    return given && *given;
}

void SelectExploreView::OnOpend() {
    CloseUnless(this, [this] { return BuildingExists(build.buildId); });
    const auto produces = RecipesOf(build);
    const auto current = std::ranges::find(produces, build.produceId, &config::Forging::id);
    itemView->SetItems(produces);
    itemView->SetSelectedIndex(current != produces.end() ? static_cast<int>(current - produces.begin()) : 0);
}

void SelectExploreView::OnClickBtnOk() {
    const auto* target = itemView->SelectedItem<config::Forging>();
    if (!target) return;
    RequestProduce(build.buildId, target->id);
    Close();
}

}  // namespace tyrsk
