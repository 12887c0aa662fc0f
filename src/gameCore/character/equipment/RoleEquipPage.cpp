#include "gameCore/character/equipment/RoleEquipPage.h"

#include <algorithm>
#include <ranges>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/character/equipment/RoleEquipItem.h"
#include "gameCore/character/figures/RoleUILoader.h"
#include "gameCore/character/figures/UIRoleAvatar.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {

COMPONENT(RoleEquipPage, Component) {
    FIELD(personOnly, beastOnly, playerOnly, score, roleAvatar2d, roleFigure, selectEquipShow);
}

void RoleEquipPage::OnCreate() {
    for (RoleEquipItem* item : GetNode()->AllInChildren<RoleEquipItem>()) equips.push_back(item);
    Cache<ItemRegion>().AddItemListener(this);
}

const ItemContainer* RoleEquipPage::WornItems() const {
    return Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Equip, roleInfo ? roleInfo->dwId : 0);
}

void RoleEquipPage::RefreshUI() {
    if (!roleInfo) return;
    const bool isBeast = IsBeast(*roleInfo);
    for (const auto& slots : personOnly) slots->SetActive(!isBeast);
    beastOnly->SetActive(isBeast);
    for (const auto& item : equips) {
        item->SetItemGridData(
            Cache<ItemRegion>().GetItemGrid(Constants::EICT_Equip, item->equipPartIdx, roleInfo->dwId), roleInfo);
    }
    RefreshScore();
    RefreshAvatar();
    RefreshSelectShow();
}

void RoleEquipPage::RefreshItem(int32_t pos) {
    for (const auto& item : equips) {
        if (item->equipPartIdx == pos) item->RefreshUI();
    }
    RefreshSelectShow();
}

RoleEquipItem* RoleEquipPage::GetEquipByPos(int32_t pos) const {
    const auto found = std::ranges::find_if(equips, [pos](const auto& item) { return item->equipPartIdx == pos; });
    return found != equips.end() ? found->Get() : nullptr;
}

void RoleEquipPage::RefreshScore() {
    score->SetText(std::to_string(Cache<RoleRegion>().playerScore()));
}

void RoleEquipPage::RefreshAvatar() {
    const auto player = Cache<RoleRegion>().PlayerRoleAttData();
    const bool isPlayer = player && roleInfo->dwId == Cache<RoleRegion>().playerRoleId();
    const bool isCreature = IsCreatureForm(roleInfo->dwTypeId);
    playerOnly->SetActive(isPlayer);
    roleFigure->SetActive(isCreature);
    roleAvatar2d->SetActive(!isCreature);
    if (isCreature) {
        roleFigure->SetRoleData(roleInfo);
    } else if (isPlayer) {
        roleAvatar2d->SetAppearance(roleInfo->nAppearance);
        roleAvatar2d->Setup(Cache<RoleRegion>().playerRoleSex(), player->AvatarEquip.sAvatarEquipBase);
    } else {
        std::vector<UIRoleAvatar::WornItem> worn;
        for (const auto& item : equips) {
            const auto grid =
                Cache<ItemRegion>().GetItemGrid(Constants::EICT_Equip, item->equipPartIdx, roleInfo->dwId);
            if (grid && !grid->IsEmpty()) worn.push_back({item->equipPartIdx, grid->tmpl() ? grid->tmpl()->id : 0});
        }
        roleAvatar2d->Setup(*roleInfo, worn);
    }
}

void RoleEquipPage::SetSelectItem(RoleEquipItem* item) {
    SelectItem = item;
    RefreshSelectShow();
}

void RoleEquipPage::RefreshSelectShow() {
    if (SelectItem) selectEquipShow->SetParent(SelectItem->GetNode());
    selectEquipShow->SetActive(SelectItem && SelectItem->HasItem());
}

void RoleEquipPage::OnItemContainerUpdated(int32_t icType) {
    if (icType == Constants::EICT_Equip) RefreshUI();
}

void RoleEquipPage::OnItemChanged(int32_t icType, int32_t itemPos) {
    if (icType == Constants::EICT_Equip) RefreshItem(itemPos);
}

void RoleEquipPage::GetExistedSuitParts(int32_t suitId, std::vector<int32_t>& outPartsHash) {
    const ItemContainer* worn = WornItems();
    if (!worn) return;
    outPartsHash.clear();
    for (const auto& grid : *worn | std::views::reverse) {
        if (grid->tmpl() && grid->tmpl()->suitId_1 == suitId) outPartsHash.push_back(grid->tmpl()->id);
    }
}

}  // namespace tyrsk
