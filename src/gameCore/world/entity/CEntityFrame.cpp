#include "engine/scene/Time.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/behaviours/StateBehaviours.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/auto/AutoUseItems.h"
#include "gameCore/world/scene/GameSceneFrameUpdatedData.h"
#include "gameCore/world/scene/texts/SceneStallInfo.h"

namespace tyrsk {

void CEntity::OnSceneUpdate(float dt, const GameSceneFrameUpdatedData& fud) {
    ApplyFrameChanges(fud);
    RefreshHidden();
    if (autoUse && !Dead()) autoUse->TryAutoUseItem(Time::Real());
    if (isHeadInfoNameDirty || isHeadInfoTittleDirty) SetupHeadInfoText();
    avatar->SetState(dwState);
    if (!IsControlled()) RunBehaviourAndLogic(dt);
    DoFaBaoUpdate(dt);
}

void CEntity::ApplyFrameChanges(const GameSceneFrameUpdatedData& fud) {
    const auto nameArrived = [&](int32_t id) { return IsSomeone(id) && fud.updatedActorName.contains(id); };
    if (!IsRoleActor()) {
        if (nameArrived(monsterHost)) SetHeadInfoNameDirty();
        return;
    }
    if (nameArrived(spouseId)) TrySetupSpouseName();
    if (nameArrived(uid)) TrySetupActorName();
    if (fud.allegianceChanged || fud.updatedGuildName.contains(GuildId())) TrySetupGuildName();
    if (fud.allegianceChanged) SetHeadInfoNameDirty();  // the label shows who is a friend or an enemy
    if (fud.showSimpleAvatarChanged) avatar->SetupByAvatarData();
}

void CEntity::RunBehaviourAndLogic(float dt) {
    if (curBev) {
        curBev->Update(dt);
    } else {
        // Loads changed equipment. For other units, the standing behaviours do this, but a disciple who lives at home
        // usually has no behaviour.
        avatar->UpdateOnceReplacement();
    }
    // A dead unit must lie on the ground, even if a later message has started another behaviour.
    if (Dead() && !dynamic_cast<LyingBehaviour*>(curBev)) StartBehaviour(BehaviourDeath::Aquire());
    if (logicState) logicState->OnUpdate(false);
}

// Reads the setting in every frame, because it can change without an event.
void CEntity::RefreshHidden() {
    SetHidden(IsStranger() && PlayerSetting::Instance().hideOtherPlayer && !Cache<RoleRegion>().GetRoleData(uid) &&
              !IsOpponent());
}

/// Also returns true for a dead opponent.
bool CEntity::IsOpponent() const {
    const CPlayerEntity* player = Player();
    return attackerUntil > Time::Real() || (player && player->MayFightRole(*this));
}

void CEntity::SetHidden(bool hide) {
    if (hidden == hide) return;
    hidden = hide;
    avatar->SetHidden(hide);
    RefreshCollider();
    if (headUIRoot) headUIRoot->SetActive(!hide);
    if (stallInfo) stallInfo->SetActive(!hide);
    for (const auto& [position, companion] : FabaoDic) {
        if (companion) companion->SetHidden(hide);
    }
}

int8_t CEntity::GetShowTypeInSmallMap() {
    if (!Scene || Dead()) return kMarkerHidden;
    if (IsPlayerActor()) return kMarkerPlayer;

    CPlayerEntity* player = Player();
    if (IsOtherRoleActor()) {
        if (!player) return kMarkerOtherRole;
        if (player->IsMyTeammates(uid)) return kMarkerTeammate;
        return player->IsCanbeEnemyTarget(this) ? kMarkerHostileRole : kMarkerOtherRole;
    }
    if (!IsMonster() || !monsterTmpl || monsterTmpl->type2 > Constants::kMonsterType2Ore || IsBodiless()) {
        return kMarkerHidden;
    }
    if (IsNpc()) return kMarkerNpc;
    return player && monsterHost == Cache<RoleRegion>().playerRoleId() ? kMarkerOwnCreature : kMarkerMonster;
}

CEntity::ShowHpBarType CEntity::GetShowTypeHpBar() {
    const CPlayerEntity* player = Player();
    return player && player->IsCanbeEnemyTarget(this) ? ShowHpBarType::Enemy : ShowHpBarType::Friend;
}

bool CEntity::IsCanbePlayerAutoSelectEnemy() const {
    return IsStranger() || (IsMonster() && monsterTmpl && monsterTmpl->type2 < Constants::kMonsterType2Ore);
}

bool CEntity::IsMonsterLootBelongToPlayer() const {
    return !IsSomeone(lootBelong) || Cache<RoleRegion>().RoleDatas().contains(lootBelong);
}

}  // namespace tyrsk
