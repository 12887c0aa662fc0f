#include "gameCore/trade/shops/MerchantView.h"

#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/net/ServerTime.h"
#include "gameCore/items/GameWareTabCtr.h"
#include "gameProtocal/tyrsk/shop/TreasureShop.h"

namespace tyrsk {

COMPONENT(MerchantView, GameView) {
    FIELD(tabCtr, shopContent, textRefreshTime);
}

bool MerchantView::OnBeforeOpen(const Any& param) {
    shopId = static_cast<int16_t>(TryParseInt(param.ToString()).value_or(0));
    refreshTime = 0;
    tabCtr->Init({this, [this](int32_t filter) { OnClickTab(filter); }});
    shopContent->ClearItems();
    shopContent->ExpectItems();
    RequestList();
    return true;
}

void MerchantView::ShowList(int32_t packedRefreshTime) {
    refreshTime = packedRefreshTime;
    tabCtr->OnClickTab(0);
}

void MerchantView::ShowEntry(const shop::GemShopItemSync& data) {
    for (int i = 0; i < shopContent->ItemsCount(); ++i) {
        const auto shown = shopContent->GetItemSource(i).As<shop::GemShopItemSync>();
        if (shown.nShopId == data.nShopId && shown.nIndex == data.nIndex) shopContent->SetItem(i, data);
    }
}

void MerchantView::OnUpdate() {
    const int32_t seconds = std::max(0, ToInt(ServerTime::Instance().TimeLeft(refreshTime).TotalSeconds()));
    textRefreshTime->SetText(Countdown::SecondsToDay(seconds) + "(" +
                             Countdown::GetShowTimeText(seconds, Countdown::TimeFormat::HMS) + ")");
}

}  // namespace tyrsk
