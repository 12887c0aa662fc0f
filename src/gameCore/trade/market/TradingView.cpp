#include "gameCore/trade/market/TradingView.h"

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/TabView.h"
#include "gameCore/items/ItemContainerView.h"
#include "gameCore/trade/market/TradingBrowsePage.h"
#include "gameCore/trade/market/TradingPutawayPage.h"

namespace tyrsk {
namespace {

constexpr int kBrowseTab = 0, kPutawayTab = 1;

}  // namespace

COMPONENT(TradingView, GameView) {
    FIELD(tab, browsePage, putawayPage);
}

bool TradingView::OnBeforeOpen(const Any& param) {
    itemGrid = HeldItem(param.AsOr<std::shared_ptr<GameItemGrid>>());
    tab->SetSelectedIndex(itemGrid.Find() ? kPutawayTab : kBrowseTab);  // first, so that only that page wakes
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
