// The parts that the avatar shows, and the skin and tint of its model.

#include "engine/render/Renderer.h"
#include "engine/scene/Prefetch.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/avatar/GameAvatarSkin.h"
#include "gameCore/world/entity/avatar/RoleCreateAvatar.h"
#include "gameCore/world/entity/avatar/ShowBuffEffect.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/team/Membership.h"

namespace tyrsk {

void GameAvatar::InitAvatarData(const BaseRoleSync& roleData, const tagAvatarEquipBase* ae) {
    avatarData.InitAge(roleData.nAge);
    avatarData.InitSex(roleData.bySex, 0);
    avatarData.InitAppearance(roleData.nAppearance);
    if (ae) avatarData.Setup(*ae);
    SetupByAvatarData();
}

void GameAvatar::InitAvatarData(uint8_t sex, const tagAvatarEquipBase& ae, std::span<const int16_t> appearance) {
    avatarData.InitSex(sex, 0);
    avatarData.InitAppearance(appearance);
    UpdateAvatarData(ae);
}

void GameAvatar::InitAvatarData(uint8_t sex, std::span<const int32_t> avd, int32_t prof) {
    avatarData.InitSex(sex, prof);
    avatarData.Setup(avd);
    SetupByAvatarData();
}

void GameAvatar::InitAvatarData(uint8_t sex, const RoleCreateAvatar& ae) {
    avatarData.InitSex(sex, ae.prof);
    avatarData.Setup(ae);
    SetupByAvatarData();
}

void GameAvatar::InitAvatarData(const RoleCreateAvatar& ae) {
    InitAvatarData(ae.sex, ae);
}

void GameAvatar::InitAvatarData(const team::NET_SIS_role_state_to_team& data) {
    avatarData.InitSex(data.bySex, data.eClassEx);
    avatarData.Setup(data);
    SetupByAvatarData();
}

void GameAvatar::InitMonsterAvatar(int32_t modelId, std::span<const int16_t> appearance,
                                   GameAvatarData::EquipTable carryEquips) {
    avatarData.SetupMonster(modelId);
    avatarData.InitAppearance(appearance);
    avatarData.InitEquip(carryEquips);
    SetupByAvatarData();
}

void GameAvatar::UpdateAvatarData(const tagAvatarEquipBase& ae) {
    avatarData.Setup(ae);
    SetupByAvatarData();
}

void GameAvatar::UpdateAvatarData(const tagEquipDisplay& ae) {
    avatarData.Set(ae);
    SetupByAvatarData();
}

void GameAvatar::UpdateAvatarData(int32_t roleId) {
    const ItemContainer* worn = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Equip, roleId);
    if (!worn) return;
    avatarData.Set(kReplacementSlotBaseModel, nullptr);
    for (const auto& grid : *worn) {
        const config::ItemTmpl* tmpl = grid->IsEmpty() ? nullptr : grid->tmpl();
        if (!tmpl) continue;
        // Equipment positions and slots have different numbers, and most positions have no slot.
        if (GameAvatarData::IsFaBao(*tmpl)) {
            avatarData.Set(grid->gridIndex - kFaBaoEquipPosOffset, tmpl);
        } else if (grid->gridIndex == Constants::EEP_RightHand) {
            avatarData.Set(kReplacementSlotWeapon, tmpl);
        } else if (grid->gridIndex == Constants::EEP_Body) {
            avatarData.Set(kReplacementSlotCloth, tmpl);
        } else if (GameAvatarData::IsSkinPiece(*tmpl)) {
            avatarData.SetAppearance(tmpl->simpleResourceId, tmpl->resourceId);
        }
    }
}

void GameAvatar::SetupByAvatarData() {
    for (int pos = 0; pos < kReplacementSlotCount; ++pos) SetRemoteReplacement(pos, GetDisplayReplacement(pos));
    SetupWeaponTypeByAvatarData();
    UpdateSkin();
}

void GameAvatar::UpdateSkin() {
    if (baseModel) baseModel->GetOrAdd<GameAvatarSkin>()->UpdateCharacterSkin(avatarData.AppearanceReplacements());
}

void GameAvatar::ShowBuffEffect(int32_t flag, const Color& color) {
    buffEffectFlag = flag;
    buffColor = color;
    RefreshBuffEffectShow();
}

void GameAvatar::RefreshBuffEffectShow() {
    if (baseModel) baseModel->GetOrAdd<tyrsk::ShowBuffEffect>()->Show(buffEffectFlag, buffColor);
}

void GameAvatar::SetHidden(bool isHidden) {
    if (hidden == isHidden) return;
    hidden = isHidden;
    if (!baseModel) return;
    for (Renderer* renderer : baseModel->AllInChildren<Renderer>(Inactive::Include)) renderer->SetEnabled(!hidden);
}

void GameAvatar::PrefetchModel() const {
    Prefetch<3 * kCacheLine>(baseModel.Get());
    Prefetch<3 * kCacheLine>(baseModelAnimator.Get());
    PrefetchItems(bodyRenderers);
}

std::span<const Ref<Renderer>> GameAvatar::BodyRenderers() {
    const Node* model = baseModel.Get();
    if (!model) return {};
    if (searchedModel != model || searchedVersion != model->SubtreeVersion()) {
        searchedModel = baseModel;
        searchedVersion = model->SubtreeVersion();
        thread_local std::vector<Renderer*> found;  // reused to avoid allocations
        model->CollectInChildren(found);
        bodyRenderers.assign(found.begin(), found.end());
    }
    return bodyRenderers;
}

}  // namespace tyrsk
