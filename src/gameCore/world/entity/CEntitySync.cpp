#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/UnitReports.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/behaviours/MoveBehaviours.h"
#include "gameCore/world/entity/behaviours/StateBehaviours.h"
#include "gameCore/world/entity/effects/GameEffectManager.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/hud/TargetHeadPanel.h"
#include "gameCore/world/player/numbers/BattleNumManager.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/RemoteUnit.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/UnitState.h"

namespace tyrsk {
namespace {

/// The server sends the flying speed in this slot, despite the slot's name.
constexpr int32_t kFlySpeedSlot = Constants::ERRA_ShengW;

void ShowMiss(BattleNumManager& numbers, const config::SkillTmpl* skill, Vec2 point) {
    switch (skill ? skill->DemageType : 0) {
        case kMagicDamage: return numbers.ShowEnemyMagicMissHint(point);
        case kPoisonDamage: return numbers.ShowEnemyPoisonMissHint(point);
        default: return numbers.ShowEnemyMissHint(point);
    }
}

bool HitsWithoutNumber(const config::SkillTmpl* skill) {
    constexpr int32_t kLabelWithoutNumber = 2;
    const auto* show = skill ? config::SkillShow::Find(ShortId(skill->id)) : nullptr;
    return show && show->skillLabel == kLabelWithoutNumber;
}

/// Checks the action state, because the death message may arrive before the dead bit.
bool IsDeadOrStalling(const CPlayerEntity& player) {
    using enum PlayerStateCode;
    return player.IsInState(dead) || player.IsInState(death) || player.IsInState(stall);
}

/// Shows a piece of equipment. A unit with a creature's shape keeps its body and shows no clothes.
void ShowEquip(const CEntity& unit, const tagEquipDisplay& display) {
    const bool coversBody = display.byDisplayPos == GameAvatar::kReplacementSlotBaseModel ||
                            display.byDisplayPos == GameAvatar::kReplacementSlotCloth;
    if (!unit.monsterTmpl || !coversBody) unit.avatar->UpdateAvatarData(display);
}

}  // namespace

void CEntity::SetRemoteAttribute(int32_t attType, int32_t attValue) {
    const float scaled = float(attValue) * kWireFraction;
    switch (attType) {
        case Constants::ERRA_MaxHP:
        case Constants::ERRA_HP:
            (attType == Constants::ERRA_HP ? hp : hpMax) = attValue;
            hpPercent = BarFraction(hp, hpMax);
            break;
        case Constants::ERRA_MaxMP:
        case Constants::ERRA_MP:
            (attType == Constants::ERRA_MP ? mp : mpMax) = attValue;
            mpPercent = BarFraction(mp, mpMax);
            break;
        case Constants::ERRA_Speed_XZ: normalSpeed = scaled; break;
        case Constants::ERRA_Shape: SetBodyScale(scaled); break;
        case Constants::ERRA_ReduceCd: attackAcceleration = scaled; break;
        case kFlySpeedSlot: flySpeed = scaled; break;
        default: break;
    }
}

void CEntity::RemoteSync(const NET_SIS_change_role_level& msg) {
    level = msg.nLevel;
    TrySetupRankName();
}

void CEntity::RemoteSync(const NET_SIS_change_pk_value& msg) {
    pkValue = msg.iPKValue;
    SetHeadInfoNameDirty();
}

void CEntity::RemoteSync(const NET_SIS_role_title_change_broad& msg) {
    if (msg.nIndex == 0) tittleId = msg.dwTitleID;
    if (msg.nIndex == 1) tittleId1 = msg.dwTitleID;
    if (msg.nIndex == 2) tittleId2 = msg.dwTitleID;
    SetHeadInfoTittleDirty();
}

void CEntity::RemoteSync(const NET_SIS_remote_role_guild_info_change& msg) {
    if (guildTag != msg.n8GuildPos) SetHeadInfoNameDirty();
    guildId = msg.dwGuildID;
    guildTag = msg.n8GuildPos;
    heroType = 0;
    TrySetupGuildName();
}

void CEntity::RemoteSync(const NET_SIS_set_role_state& msg) {
    const int64_t changed = n64RoleState ^ msg.eState;
    n64RoleState = msg.eState;
    if (changed & Constants::ERS_IsGrayName) SetHeadInfoNameDirty();
    if ((changed & Constants::ERS_Stall) && IsStalling()) StartBehaviour(BehaviourStall::Aquire());
    if (!IsStalling()) HideStallInfo();  // BehaviourStall cannot do this, because it may have been replaced
}

void CEntity::RemoteSync(const NET_SIS_set_state& msg) {
    if (dwState & ~msg.eState & kMeditationStates) {
        if (!IsControlled()) {
            StartBehaviour(BehaviourIdle::Aquire());
        } else if (!IsDeadOrStalling(*Player())) {
            Player()->SetState(CPlayerEntity::StateCode::idle);
        }
    }
    SetStateBits(msg.eState);
}

void CEntity::SetStateBits(int32_t state) {
    // Ends the meditation pose here, because the pose does not belong to a behaviour.
    const bool risesUp = (dwState & kMeditationStates) && !(state & kMeditationStates);
    if (risesUp && !IsCasting()) EndActPose(*avatar);
    dwState = state;
    OnBodySizeChanged();  // the unit may have taken off or landed
}

void CEntity::RemoteSync(const NET_SIS_mutiple_remote_att_change& msg) {
    for (const tagRemoteAttValue& change : msg.value) SetRemoteAttribute(change.eType, change.nValue);
}

void CEntity::RemoteSync(const NET_SIS_single_remote_att_change& msg) {
    SetRemoteAttribute(msg.eType, msg.nValue);
}

void CEntity::RemoteSync(const NET_SIS_avatar_equip_change& msg) {
    ShowEquip(*this, msg.EquipDisplay);
}

void CEntity::RemoteSync(const NET_SIS_avatar_equip& msg) {
    const tagAvatarEquipBase& equip = msg.sAvatarEquip.sAvatarEquipBase;
    if (!monsterTmpl) return avatar->UpdateAvatarData(equip);
    avatar->InitMonsterAvatar(monsterTmpl->modelId);  // takes off the old equipment
    for (const tagEquipDisplay& display : equip.AvatarEquip) ShowEquip(*this, display);
}

void CEntity::UpdateLootBelong(const NET_SIS_change_creuture_adscription& msg) {
    lootBelong = msg.dwTaggedOwner;
    if (TargetHeadPanel* panel = TargetHeadPanel::Showing(uid)) panel->RefreshNameText();
}

void CEntity::ChangeTeamId(int32_t id) {
    teamId = id;
    SetHeadInfoNameDirty();
}

void CEntity::ChangeSpouseId(int32_t id) {
    spouseId = id;
    TrySetupSpouseName();
}

void CEntity::RemoteSync(const NET_SIS_role_hp_change& msg) {
    const config::SkillTmpl* skill = PlayHitEffect(msg);
    ShowHpBar();
    ShowHpChange(msg, skill);
    if (skill && !msg.bAbsorb && !msg.bMiss && msg.nHPChange <= 0) TryPushInjury();
}

const config::SkillTmpl* CEntity::PlayHitEffect(const NET_SIS_role_hp_change& msg) {
    if (msg.eCause != msg.ERHPCC_SkillDamage) return nullptr;
    const auto* skill = config::SkillTmpl::Find(msg.dwMisc);
    const PlayerSetting& setting = PlayerSetting::Instance();
    if (skill && !setting.hideOtherEffect && !setting.hideOtherPlayer) PlayBriefEffect(skill->targetEffect);
    return skill;
}

void CEntity::PlayBriefEffect(std::string_view effect) {
    if (effect.empty()) return;
    GameEffectManager::Instance().PlayInActor(GameEffectManager::NO_EFFECT_PLAY_ID, effect, this, 1, kEffectSeconds);
}

void CEntity::ShowHpChange(const NET_SIS_role_hp_change& msg, const config::SkillTmpl* skill) {
    BattleNumManager* numbers = BattleNumManager::Instance();
    if (!numbers || hidden) return;

    const Vec2 point = GetScreenPosition(damagePositionOffset);
    if (msg.bAbsorb) return numbers->ShowEnemyAbsorbHint(point);
    if (msg.bMiss) return ShowMiss(*numbers, skill, point);
    if (msg.bParry) numbers->ShowEnemyParryHint(point);
    if (msg.nHPChange > 0) return numbers->ShowHeal(msg.nHPChange, point);
    if (HitsWithoutNumber(skill)) return;

    if (msg.eCause == msg.ERHPCC_BuffDamage) {
        numbers->ShowEnemyBuffTakedDamage(msg.nHPChange, GetScreenPosition(buffDamagePositionOffset));
    } else if (msg.bCrit) {
        numbers->ShowCritDamageByEnemy(msg.nHPChange, point);
    } else {
        numbers->ShowEnemyTakedDamage(msg.nHPChange, point);
    }
}

}  // namespace tyrsk
