#include "gameCore/world/entity/avatar/GameAvatarData.h"

#include <algorithm>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/avatar/RoleCreateAvatar.h"
#include "gameProtocal/tyrsk/Avatar.h"
#include "gameProtocal/tyrsk/team/Membership.h"

namespace tyrsk {

using config::ItemTmpl;

bool GameAvatarData::IsFaBao(const ItemTmpl& itemTmpl) {
    return itemTmpl.equip_position >= GameAvatar::kReplacementSlotFaBao1 + GameAvatar::kFaBaoEquipPosOffset &&
           itemTmpl.equip_position <= GameAvatar::kReplacementSlotFaBao5 + GameAvatar::kFaBaoEquipPosOffset;
}

bool GameAvatarData::IsSkinPiece(const ItemTmpl& itemTmpl) {
    return !IsFaBao(itemTmpl) && itemTmpl.simpleResourceId > 0 && itemTmpl.simpleResourceId < kAppearanceCount;
}

void GameAvatarData::InitSex(uint8_t newSex, int32_t newProf) {
    sex = newSex;
    prof = newProf;
}

void GameAvatarData::InitAppearance(std::span<const int16_t> appearance) {
    if (appearance.empty()) return;
    ClearAppearance();
    if (appearance.size() < kAppearanceCount) return Logger::Error("appearance长度不足");
    std::ranges::copy(appearance.first(kAppearanceCount), appearanceReplacements.begin());
}

void GameAvatarData::SetAppearance(int pos, int32_t id) {
    if (pos < 0 || pos >= kAppearanceCount) return Logger::Warn("GameAvatar has no appearance piece {0}", pos);
    appearanceReplacements[pos] = id;
}

std::array<int32_t, GameAvatarData::kAppearanceCount> GameAvatarData::AppearanceReplacements() const {
    auto pieces = appearanceReplacements;
    for (const auto& [piece, id] : wornPieces) {
        if (piece != 0) pieces[piece] = id;
    }
    return pieces;
}

void GameAvatarData::SetParts(int pos, int32_t full, int32_t simple) {
    replacements[pos] = full;
    simpleReplacements[pos] = simple;
}

void GameAvatarData::Set(int pos, const ItemTmpl* itemTmpl) {
    if (pos < 0 || pos >= kSlotCount) return Logger::Warn("GameAvatar setup error! pos = {0}", pos);

    wornPieces[pos] = {};
    if (!itemTmpl) {
        const int32_t body = sex != 0 ? kDefaultMaleBody : kDefaultFemaleBody;
        const int32_t part = pos == GameAvatar::kReplacementSlotBaseModel ? body : 0;
        SetParts(pos, part, part);
        mainHandWeaponType = 0;
    } else if (IsFaBao(*itemTmpl)) {
        SetParts(pos, itemTmpl->id, itemTmpl->id);
    } else if (itemTmpl->simpleResourceId == kSimplePart) {
        SetParts(pos, itemTmpl->resourceId, kSimplePart);
    } else if (IsSkinPiece(*itemTmpl)) {
        wornPieces[pos] = {itemTmpl->simpleResourceId, itemTmpl->resourceId};
    } else if (itemTmpl->simpleResourceId > 0) {
        Logger::Warn("GameAvatar has no appearance piece {0}", itemTmpl->simpleResourceId);
    } else {
        SetParts(pos, 0, 0);
    }
}

void GameAvatarData::Set(const tagEquipDisplay& ae) {
    Set(ae.byDisplayPos, ItemTmpl::Find(ae.dw_data_id));
}

void GameAvatarData::InitEquip(EquipTable equips) {
    for (const std::vector<int32_t>& row : equips) {
        if (row.size() >= 2) Set(row[0], ItemTmpl::Find(row[1]));
    }
}

void GameAvatarData::Setup(const tagAvatarEquipBase& ae) {
    Clear();
    for (const tagEquipDisplay& display : ae.AvatarEquip) Set(display);
}

void GameAvatarData::Setup(std::span<const int32_t> avatarData) {
    Clear();
    for (int i = 0; i < kSlotCount && i < std::ssize(avatarData); ++i) Set(i, ItemTmpl::Find(avatarData[i]));
}

void GameAvatarData::Setup(const RoleCreateAvatar& rca) {
    Clear();
    const std::vector<int32_t>& parts = rca.replacements;
    for (int i = 0; i < kSlotCount && i < std::ssize(parts); ++i) SetParts(i, parts[i], parts[i]);
}

void GameAvatarData::Setup(const team::NET_SIS_role_state_to_team& data) {
    Setup(data.dwEquipTypeID);
}

void GameAvatarData::SetupMonster(int32_t monsterModelId) {
    Clear();
    SetParts(GameAvatar::kReplacementSlotBaseModel, monsterModelId, monsterModelId);
}

void GameAvatarData::Clear() {
    replacements = {};
    simpleReplacements = {};
    wornPieces = {};
}

int32_t GameAvatarData::GetDisplayReplacement(int pos) const {
    if (pos < 0 || pos >= kSlotCount) return 0;
    const auto& parts = PlayerSetting::Instance().isShowSimpleAvatar ? simpleReplacements : replacements;
    const bool showsWithCloth = pos == GameAvatar::kReplacementSlotCloth || pos == GameAvatar::kReplacementSlotWeapon;
    return showsWithCloth || parts[GameAvatar::kReplacementSlotCloth] == 0 ? parts[pos] : 0;
}

}  // namespace tyrsk
