#include "gameBase/HotFix.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/constants/ItemCodes.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/items/devour/DevourView.h"
#include "gameCore/ui/GameAudioManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/ItemActions.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/Money.h"
#include "gameProtocal/tyrsk/equip/Equip.h"
#include "gameProtocal/tyrsk/item/Item.h"

namespace tyrsk::routes {

// Currencies

ROUTE(NET_SIS_get_role_init_state_money) {
    Cache<CoinRegion>().InitMoney(msg);
}
ROUTE(NET_SIS_bag_silver) {
    Cache<CoinRegion>().UpdateMoney(msg);
}
ROUTE(NET_SIS_bag_yuanbao) {
    Cache<CoinRegion>().UpdateMoney(msg);
}
ROUTE(NET_SIS_baibao_yuanbao) {
    Cache<CoinRegion>().UpdateMoney(msg);
}
ROUTE(NET_SIS_present_point) {
    Cache<CoinRegion>().UpdateMoney(msg);
}
ROUTE(NET_SIS_exploits) {
    Cache<CoinRegion>().UpdateMoney(msg);
}
ROUTE(NET_SIS_CurrencyChange) {
    Cache<CoinRegion>().UpdateMoney(msg);
}
ROUTE(NET_SIS_ware_silver) {
    Cache<CoinRegion>().UpdateMoney(msg);
}

// Containers

ROUTE(NET_SIS_get_role_init_state_item) {
    Cache<ItemRegion>().InitPlayerRoleItemsData(msg);
}
ROUTE(NET_SIS_bag_weight) {
    Cache<RoleRegion>().UpdateCurrentWeight(msg);
}
ROUTE(NET_SIS_item_add) {
    Cache<ItemRegion>().ChangeItemNum(msg);
}
ROUTE(NET_SIS_new_item_add) {
    Cache<ItemRegion>().AddNewItem(msg.Item);
}
ROUTE(NET_SIS_new_equip_add) {
    Cache<ItemRegion>().AddNewEquip(msg.Equip);
}
ROUTE(NET_S2C_update_item_info) {
    Cache<ItemRegion>().ChangeItem(msg);
}
ROUTE(NET_SIS_item_remove) {
    Cache<ItemRegion>().RemoveItem(msg);
}

ROUTE(NET_SIS_bag_extend) {
    constexpr int32_t kBag = 0;
    constexpr int32_t kWarehouse = 1;
    if (msg.n32_type != kBag && msg.n32_type != kWarehouse) return;
    const int32_t container = msg.n32_type == kBag ? Constants::EICT_Bag : Constants::EICT_RoleWare;
    Cache<ItemRegion>().ChangeItemContainerCapacity(container, msg.n16BagNum, Cache<RoleRegion>().playerRoleId());
}

ROUTE(NET_SIS_item_position_change) {
    if (!Refused("E_Equip", msg.dw_error_code)) Cache<ItemRegion>().ChangeItemPosition(msg);
}

ROUTE(NET_SIS_item_position_change_extend) {
    if (!Refused("E_Equip", msg.dwError)) Cache<ItemRegion>().ChangeItemPosition(msg);
}

// Answers to actions. They do not change the items, because other messages do that.

ROUTE(NET_SIS_use_item) {
    if (Refused("E_UseItem", msg.dw_error_code)) return;
    if (const auto* tmpl = config::ItemTmpl::Find(msg.dw_data_id))
        GameAudioManager::Instance().PlayUIAudio(tmpl->useSound);
}

ROUTE(NET_SIS_use_luck_you) {
    if (RefusedAboveZero("E_Compose", msg.dw_error_code)) return;
    const int luck = static_cast<int8_t>(msg.ch_CurLuck);  // a negative value is a curse
    const int change = static_cast<int8_t>(msg.ch_ChangeLuck);
    ShowRecord(change != 0 ? StringConfig::GetFormatValue("E_Client_401", change, luck)
                           : StringConfig::GetFormatValue("E_Client_402", luck));
}

ROUTE(item::NET_SIS_role_putdown_item) {
    Refused("E_Equip", msg.dw_error_code);
}
ROUTE(item::NET_SIS_feedback_from_shop) {
    Refused("E_Shop", msg.dw_error_code);
}

ROUTE(equip::NET_SIS_Decompose_result) {
    if (auto* view = GameUI::Loaded<DevourView>(); view && msg.errorInfo == 0) view->Refresh();
}

ROUTE(item::NET_SIS_add_exchange_to_dest) {
    HotFix::Call("ExchangeAddItemToDest", msg);
}

// Equipment

ROUTE(NET_SIS_equip) {
    if (Refused("E_Equip", msg.dw_error_code)) return;
    const auto grid = Cache<ItemRegion>().FindBagItem(msg.n64_serial);
    if (grid && grid->tmpl()) GameAudioManager::Instance().PlayUIAudio(grid->tmpl()->useSound);
}

ROUTE(NET_SIS_unequip) {
    Refused("E_Equip", msg.dw_error_code);
}
ROUTE(NET_SIS_equip_change) {
    Cache<ItemRegion>().ChangeEquip(msg);
}
ROUTE(equip::NET_SIS_gem_exchange) {
    Cache<ItemRegion>().OnEquipGemExchange(msg);
}
ROUTE(equip::NET_S2C_MagicWeaponAttack) {
    Cache<ItemRegion>().ChangedFaBaoAttackSet(msg);
}

}  // namespace tyrsk::routes
