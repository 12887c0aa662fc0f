#include "gameCore/data/GameItemGrid.h"

#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/items/ItemUseRules.h"
#include "gameCore/settings/AppConsole.h"
#include "gameCore/ui/GameAudioManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/ItemActions.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/equip/Equip.h"
#include "gameProtocal/tyrsk/item/Item.h"
#include "gameProtocal/tyrsk/pet/Pet.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

namespace tyrsk {

namespace {

constexpr int32_t kOwnRoleTarget = -1;
constexpr int16_t kServerChoosesSlot = -1;

// Values of NET_SIC_use_item::byUseType
constexpr uint8_t kUseOne = 0;
constexpr uint8_t kUseBatch = 1;
constexpr uint8_t kUseSeveral = 3;

NET_SIC_use_item UseRequest(const tagItem& item, int32_t target, int32_t num) {
    const bool several = num >= 2;
    return {.dwTargetRoleID = target,
            .n64ItemID = item.n64_serial,
            .byUseType = several ? kUseSeveral : kUseOne,
            .nParam = several ? num : 0};
}

void RequestMove(const tagItem& item, int32_t from, int32_t to) {
    NetManager::Send(NET_SIC_item_position_change_extend{
        .eConTypeSrc = from, .n64Serial1 = item.n64_serial, .eConTypeDst = to, .n16PosDst = kServerChoosesSlot});
}

}  // namespace

void GameItemGrid::RequestUse(int32_t /*roleId*/) const {
    if (!tmpl_) return;
    if (item_->dw_data_id > Constants::ITEM_ID_EQUIP_START) return UseEquipment();

    switch (tmpl_->special_function) {
        case Constants::ITEM_FUNC_luckYou:
            NetManager::Send(NET_SIC_use_luck_you{.n64Item = item_->n64_serial});
            GameAudioManager::Instance().PlayUIAudio(tmpl_->useSound);
            return;
        case Constants::ITEM_FUNC_LearnSkill:
            NetManager::Send(skill::C2S_ActivateSkillStore{.dwSkillId = tmpl_->special_function_value_1,
                                                           .n64ItemId = item_->n64_serial});
            GameAudioManager::Instance().PlayUIAudio(tmpl_->useSound);
            return;
        case Constants::ITEM_FUNC_sendCommand:
            AppConsole::Instance().SendCommand(tmpl_->special_function_value_3);
            return;
        case Constants::ITEM_FUNC_TreasureMap:
            if (CPlayerEntity* player = GameScene::CurrentPlayer()) {
                player->StartAutoTreasure(item_->dwTreasureMapId, item_->n64_serial,
                                          {item_->fTreasurePosX, 0, item_->fTreasurePosZ});
            }
            return;
        case Constants::ITEM_FUNC_VerifyBox:
            if (Cache<RoleRegion>().bindPhone() != 0) break;
            GameUI::Open("VerificationView");
            return;
    }
    RequestUseCommonItem(kOwnRoleTarget, 1, true);
}

void GameItemGrid::UseEquipment() const {
    if (IsOnStall())
        Tip::Show("上架中的装备无法穿戴");
    else
        EquipOnRoleOrPet();
}

void GameItemGrid::EquipOnRoleOrPet() const {
    if (!tmpl_) return;
    if (tmpl_->isPetEquip == 0)
        RequestEquip(0, 0);
    else if (const auto pet = Cache<PetRegion>().PlayerdPet())
        RequestEquip(pet->baseRole.dwId, 0);
    else
        Tip::Show("当前无出战宠物,无法装备!");
}

bool GameItemGrid::IsOnStall() const {
    return Cache<StallRegion>().FindStallGrid(item_->n64_serial) != nullptr;
}

void GameItemGrid::RequestUseCommonItem(int32_t heroId, int32_t num, bool needTip) const {
    if (!tmpl_ || !CanUseItemTmlp(*tmpl_, heroId, needTip)) return;
    NET_SIC_use_item request = UseRequest(*item_, heroId, num);
    if (tmpl_->IsBatchUse == 1) request.byUseType = kUseBatch;
    NetManager::Send(request);
}

void GameItemGrid::RequestUsePetItem(int32_t petId, int32_t num) const {
    if (tmpl_ && CanUseItemTmlp(*tmpl_, petId, true)) NetManager::Send(UseRequest(*item_, petId, num));
}

void GameItemGrid::RequestUsePetItem(int32_t petId, int32_t num, float pos1, float pos2) const {
    if (!tmpl_) return;
    NET_SIC_use_item request = UseRequest(*item_, petId, num);
    request.pos1 = pos1;
    request.pos2 = pos2;
    NetManager::Send(request);
}

bool GameItemGrid::CanUseItemTmlp(const config::ItemTmpl& tmpl, int32_t roleID, bool needTip) const {
    if (!item_ || IsOnStall()) return false;
    const auto role = Cache<RoleRegion>().GetRoleData(roleID == kOwnRoleTarget ? 0 : roleID);
    if (!role) return false;
    const auto refusal = ItemUseRules::Check(tmpl, *role, role->dwId == Cache<RoleRegion>().playerRoleId());
    if (refusal && needTip) Tip::Show(*refusal);
    return !refusal;
}

void GameItemGrid::TipCannotUseByAtt(int32_t attType) {
    Tip::Show(ItemUseRules::AttributeRefusal(attType));
}

void GameItemGrid::RequestEquip(int32_t petId, int32_t pos) const {
    if (!tmpl_) return;
    if (pos == 0) pos = Cache<ItemRegion>().GetEquipPos(tmpl_->equip_position, petId);
    NetManager::Send(NET_SIC_equip{.ePosDst = pos, .n64_serial = item_->n64_serial, .dwHeroId = petId});
}

void GameItemGrid::RequestUnequip() const {
    if (item_) RequestUnequip(item_->dwHeroId);
}

void GameItemGrid::RequestUnequip(int32_t petId) const {
    if (!item_) return;
    NetManager::Send(
        NET_SIC_unequip{.n16PosDst = kServerChoosesSlot, .n64_serial = item_->n64_serial, .dwHeroId = petId});
}

void GameItemGrid::RequestSell() const {
    if (item_) NetManager::Send(item::NET_SIC_sell_to_shop{.n64_itemserial = item_->n64_serial});
}

void GameItemGrid::RequestDrop() const {
    if (item_) NetManager::Send(item::NET_SIC_role_putdown_item{.n64_serial = item_->n64_serial, .by_type = 1});
}

void GameItemGrid::ReqDecompose() const {
    if (!item_) return;
    NetManager::Send(
        equip::NET_SIC_Decompose_begin{.nConType = Constants::EICT_Bag, .decomposeid = {item_->n64_serial}});
}

void GameItemGrid::RequestSplit(int32_t splitNum, int32_t dstPos) const {
    if (!item_) return;
    NetManager::Send(NET_SIC_item_position_change{.eConType = Constants::EICT_Bag,
                                                  .n64_serial = item_->n64_serial,
                                                  .n16Num = static_cast<int16_t>(splitNum),
                                                  .n16PosDst = static_cast<int16_t>(dstPos)});
}

void GameItemGrid::RequestPutToWare() const {
    if (item_) RequestMove(*item_, Constants::EICT_Bag, Constants::EICT_RoleWare);
}

void GameItemGrid::RequestPutToBag() const {
    if (item_) RequestMove(*item_, Constants::EICT_RoleWare, Constants::EICT_Bag);
}

}  // namespace tyrsk
