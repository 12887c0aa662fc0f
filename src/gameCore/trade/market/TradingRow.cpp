#include "gameCore/trade/market/TradingRow.h"

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/trade/Goods.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(TradingRow, ScrollItemsViewItem) {
    FIELD(itemIcon, itemName, itemNum, stateInfo, priceInfo);
    HANDLER(OnItemIconClicked, OnItemNameClicked);
}

void TradingRow::OnItemSourceChanged() {
    const auto& [item, spec] = Data().m_ItemInfo;
    ShowGoods(*itemName, *itemIcon, config::ItemTmpl::Find(item.dw_data_id), spec.byQuality, spec.nLevel);
    itemNum->SetText(StackText(item.n16Num));
    RefreshStateInfo();
    priceInfo->SetText(std::to_string(Data().nUnitPrice));
}

void TradingRow::RefreshStateInfo() {
    stateInfo->SetText(StateText());
}

std::string TradingRow::StateText() const {
    const int32_t state = Data().nState;
    if (state >= States::ETT_TradingDown && state <= States::ETT_TradingGetItem)
        return StringConfig::GetValue("C_Trading", state);
    if (state != States::ETT_TradingUP) return StringConfig::GetValue("C_Trading_10");

    const TimeSpan left = ServerTime::Instance().TimeLeft(Data().tUptime) +
                          TimeSpan::FromHours(GAMECFG::Instance().tradeingItemLastTimeHour);
    if (left <= TimeSpan()) return StringConfig::GetValue("C_Trading_11");
    const int32_t hours = ToInt(left.TotalHours());
    return hours > 0 ? Format("{0}小时", hours) : Format("{0}分", left.Minutes());
}

void TradingRow::OnItemIconClicked() {
    const auto& [item, spec] = Data().m_ItemInfo;
    const auto* tmpl = config::ItemTmpl::Find(item.dw_data_id);
    const std::string corner(Constants::LockStateNames[item.byBind]);
    GameItemPopupBox& tooltip = *GameUI::Instance()->itemPopupBox;
    if (item.dw_data_id > Constants::ITEM_ID_EQUIP_START) {
        tooltip.ShowItem(&item, &spec, tmpl, nullptr, corner, Box::Of(GetNode()));
    } else {
        tooltip.ShowItem(tmpl, corner, Box::Of(GetNode()));
    }
}

}  // namespace tyrsk
