// The slot of the running automation, and the starters of each kind.
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameCore/player/CPlayerEntity.h"
#include "gameCore/player/MoveCast.h"
#include "gameCore/player/PlayerController.h"
#include "gameCore/scene/GameScene.h"
#include "gameCore/scene/loot/GameLootItem.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"

namespace tyrsk {

void CPlayerEntity::SetLogicState(LogicState* next) {
    if (next == mLogicState) return;
    const bool wasInAutoFight = IsInAutoFight();
    if (mLogicState) mLogicState->OnExit();
    mLogicState = next;
    if (mLogicState) mLogicState->OnEnter();

    if (!wasInAutoFight && !IsInAutoFight()) return;
    if (const auto ui = GameUI::Instance()) ui->RefreshAutoFightStateShow();
}

void CPlayerEntity::UpdateLogicState() {
    if (!mLogicState) return;
    if (PlayerController::IsSteering() ||
        mLogicState->OnUpdate(mState && mState->lockLogicState) != LogicStateUpdateFlag::none) {
        StopLogicState();
    }
}

void CPlayerEntity::SetOldLogicState() {
    // TODO(auto): for GameStatic's mLogicState: an AutoTreasure is StartAutoTreasure with its map, serial and place; an
    // AutoNavigate is StartAutoNavigate with its map and place
}

void CPlayerEntity::StartAutoFight() {
    // TODO(auto): make mLogicStateAutoFight on first use
    SetLogicState(mLogicStateAutoFight.get());
}

void CPlayerEntity::StartAutoQuest([[maybe_unused]] const config::QuestTmpl* quest_tmpl) {
    // TODO(auto): make mAutoQuest on first use; InitQuest(quest_tmpl)
    SetLogicState(mAutoQuest.get());
}

void CPlayerEntity::StartAutoNavigate([[maybe_unused]] int32_t targetMapId, [[maybe_unused]] const Vec3& targetPos) {
    // TODO(auto): make mAutoNavigate on first use; Init(targetMapId, targetPos)
    SetLogicState(mAutoNavigate.get());
}

void CPlayerEntity::StartAutoTreasure(int32_t postId, [[maybe_unused]] int64_t treasureN64_serial,
                                      [[maybe_unused]] const Vec3& treasurePos) {
    if (postId != Scene->SceneMapId) {
        Tip::Show("当前地图与寻宝地图不匹配!");
        return;
    }
    // TODO(auto): make mAutoTreasure on first use; Init(postId, treasureN64_serial, treasurePos)
    SetLogicState(mAutoTreasure.get());
}

bool CPlayerEntity::TryStartFindMoveToNpc([[maybe_unused]] int32_t npcTmplId, [[maybe_unused]] int32_t posthouseId,
                                          float, [[maybe_unused]] bool openTalk) {
    // TODO(auto): make mAutoFindNpc on first use; false unless InitFindPath(npcTmplId, posthouseId, openTalk)
    if (!mAutoFindNpc) return false;
    SetLogicState(mAutoFindNpc.get());
    return true;
}

void CPlayerEntity::StartAutoAttackCurrentTarget([[maybe_unused]] const config::SkillTmpl* skill) {
    // TODO(auto): make mLogicStateAutoAttack on first use; Init(skill)
    SetLogicState(mLogicStateAutoAttack.get());
}

void CPlayerEntity::StartMoveCastCurrentTarget(const config::SkillTmpl* skill) {
    if (!mLogicStateMoveCast) mLogicStateMoveCast = std::make_shared<MoveCast>(this);
    mLogicStateMoveCast->Init(skill);
    SetLogicState(mLogicStateMoveCast.get());
}

void CPlayerEntity::StartAutoCastLogicState(const config::SkillTmpl* skill) {
    const bool repeats = skill->autoAttackType != 0;
    if (repeats && skill->targetRule == Constants::kTargetLimitEnemy) {
        StartAutoAttackCurrentTarget(skill);
    } else if (!repeats || skill->targetRule != Constants::kTargetLimitFriendPure) {
        StartMoveCastCurrentTarget(skill);
    }
}

void CPlayerEntity::StartAutoAttackTarget(CEntity* tar) {
    if (!tar) return;
    SetCurrentTarget(tar, true);
    if (!preCastAutoAttackSkill) preCastAutoAttackSkill = GetNormalAttackSkill();
    if (preCastAutoAttackSkill) StartAutoAttackCurrentTarget(preCastAutoAttackSkill);
}

const config::SkillTmpl* CPlayerEntity::GetNormalAttackSkill() const {
    const auto* skills = DataCache::Instance().GetRoleSkillList();
    return skills && !skills->empty() ? config::SkillTmpl::Find(skills->front()->tagSkillMsgInfo.dwID) : nullptr;
}

float CPlayerEntity::GetSqrMagnitudeToLootItem(const GameLootItem* item) const {
    const Vec3 offset = GetDistanceTo(item->gridCenterPosition);
    return offset.x * offset.x + offset.z * offset.z;
}

}  // namespace tyrsk
