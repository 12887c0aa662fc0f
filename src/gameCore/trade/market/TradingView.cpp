#include "gameCore/trade/market/TradingView.h"

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/TabView.h"
#include "gameCore/items/ItemContainerView.h"
#include "gameCore/trade/market/TradingBrowsePage.h"
#include "gameCore/trade/market/TradingPutawayPage.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {
namespace {

constexpr int kBrowseTab = 0, kPutawayTab = 1;

}  // namespace

COMPONENT(TradingView, GameView) {
    FIELD(tab, browsePage, putawayPage);
}

void TradingView::Show(std::shared_ptr<GameItemGrid> offered) {
    GameUI::Open("TradingView", std::move(offered));
}

bool TradingView::OnBeforeOpen(const Any& param) {
    const auto* offered = param.HasValue() ? ParamAs<std::shared_ptr<GameItemGrid>>(param) : nullptr;
    itemGrid = HeldItem(offered ? *offered : nullptr);
    tab->SetSelectedIndex(itemGrid.Find() ? kPutawayTab : kBrowseTab);  // now, so that only this page is enabled
    return true;
}

void TradingView::OnOpend() {
    if (const auto slot = itemGrid.Find()) putawayPage->SetPutawayItem(slot.get());
}

void TradingView::OnClosed() {
    putawayPage->OnHostViewClosed();
}

bool TradingView::OnViewEvent(const std::string& eventType, const Any& param) {
    if (eventType != kBagItemDoubleClicked || !putawayPage->GetNode()->IsActiveInHierarchy()) return false;
    putawayPage->SetPutawayItem(param.AsOr<std::shared_ptr<GameItemGrid>>().get());
    return true;
}

}  // namespace tyrsk
