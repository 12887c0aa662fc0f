// The current target, and who may be attacked.
#include <algorithm>
#include <cmath>

#include "engine/scene/Time.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/data/regions/GuildRelationRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/auto/AutoFight.h"
#include "gameCore/world/player/hud/TargetHeadPanel.h"
#include "gameCore/world/player/hud/TargetSelectShow.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {
namespace {

using namespace Constants;

/// How long the player may strike back at an attacker, in seconds.
constexpr float kCounterSeconds = 10;
constexpr float kSamePlaceSqr = 1e-10f;

}  // namespace

void CPlayerEntity::SetCurrentTarget(CEntity* tar, bool isAutoSelect) {
    target = tar;
    CEntity* const shown = tar == this ? nullptr : tar;
    if (const auto ui = GameUI::Instance(); ui && ui->targetHeadPanel) ui->targetHeadPanel->SetTarget(shown);
    if (TargetSelectShow* ring = TargetSelectShow::Instance()) ring->Select(shown);
    isAutoSelectCurrentTarget = isAutoSelect;
}

// The PK rules

bool CPlayerEntity::IsCanbeEnemyTarget(const CEntity* ga) const {
    if (!ga || ga->IsKin() || ga->Dead()) return false;
    if (ga->IsOtherRoleActor()) return IsEnemyRole(*ga);
    if (!ga->IsMonster()) return true;
    if (ga->IsNpc() || ga->IsInteractiveElements()) return false;
    if (!IsSomeone(ga->monsterHost)) return true;
    return !Cache<RoleRegion>().RoleDatas().contains(ga->monsterHost) && IsEnemySummon(*ga);
}

bool CPlayerEntity::IsEnemyRole(const CEntity& role) const {
    // A disciple or a pet belongs to its owner's guild and team.
    const auto owner = [&] { return role.ownerID != 0 ? Scene->GetUnit(role.ownerID) : &role; };
    switch (pkMode()) {
        case ERolePK_Guild: return owner() && IsEnemyGuild(owner()->guildId);
        case ERolePK_All: return true;
        case ERolePK_Team: return owner() && owner()->teamId != Cache<RoleRegion>().playerTeamId();
        case ERolePK_Justice: return role.pkValue > 0 || (role.n64RoleState & ERS_IsGrayName);
        default: return false;
    }
}

bool CPlayerEntity::IsEnemySummon(const CEntity& summon) const {
    const CEntity* owner = Scene->GetUnit(summon.monsterHost);
    switch (pkMode()) {
        case ERolePK_Peace: return false;
        case ERolePK_Guild: return !owner || IsEnemyGuild(owner->guildId);
        case ERolePK_Team: return !IsMyTeammates(summon.monsterHost);
        case ERolePK_Justice:
            return !owner || owner->pkValue >= GAMECFG::Instance().redNamePKValue || (n64RoleState & ERS_IsGrayName);
        default: return true;
    }
}

bool CPlayerEntity::IsEnemyGuild(int32_t guild) const {
    return !IsSomeone(guild) || (guild != Cache<RoleRegion>().playerGuildId() &&
                                 guild != Cache<GuildRelationRegion>().playerLeagueGuildId());
}

bool CPlayerEntity::IsMyTeammates(int32_t roleId) {
    const auto& members = Cache<TeamRegion>().TeamMembers();
    return std::ranges::find(members, roleId) != members.end();
}

bool CPlayerEntity::IsCurrentTargetIsEnemy() const {
    return target && target->IsMonster() && target->monsterHost == 0;
}

int32_t CPlayerEntity::pkMode() {
    const auto player = Cache<RoleRegion>().PlayerRoleAttData();
    return player ? player->ePKState : ERolePK_Peace;
}

// Counter-attacks

void CPlayerEntity::OnAttackedBy(int32_t unitId) {
    if (CEntity* attacker = Scene->GetUnit(unitId)) attacker->attackerUntil = Time::Real() + kCounterSeconds;
}

void CPlayerEntity::SetCurrentCounterTarget(int32_t targetRoleUnitId) {
    currentCounterRoleTarget = targetRoleUnitId;
    currentCounterRoleTargetSetTime = Time::Real();
    if (IsInAutoFight()) logicStateAutoFight->OnOtherRoleAttackMe();
}

bool CPlayerEntity::TrySetCurrentCounterTarget() {
    if (pkMode() != ERolePK_Justice || currentCounterRoleTarget == 0) return false;
    if (Time::Real() - currentCounterRoleTargetSetTime > kCounterSeconds) return false;
    CEntity* const attacker = Scene->GetUnit(currentCounterRoleTarget);
    if (!IsCanbeEnemyTarget(attacker)) return false;
    SetCurrentTarget(attacker, true);
    return true;
}

// Distances

float CPlayerEntity::SqrDistanceTo(const CEntity* ga) const {
    const Vec3 offset = GetDistanceTo(ga->Position());
    return glm::dot(offset, offset);
}

bool CPlayerEntity::IsInArea(const CEntity* ga, float range) const {
    return ga && SqrDistanceTo(ga) <= range * range;
}

bool CPlayerEntity::IsUnitInAreaRange(float distance, const CEntity* unit) const {
    return GroundDistanceTo(unit->Position()) <= ReachTo(*unit, distance);
}

bool CPlayerEntity::IsAt(const Vec3& point) const {
    const Vec3 offset = GetDistanceTo(point);
    return glm::dot(offset, offset) < kSamePlaceSqr;
}

float CPlayerEntity::GroundDistanceTo(const Vec3& point) const {
    const Vec3 offset = GetDistanceTo(point);
    return std::sqrt(offset.x * offset.x + offset.z * offset.z);
}

}  // namespace tyrsk
