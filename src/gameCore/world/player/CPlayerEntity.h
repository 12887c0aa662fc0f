#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <span>
#include <typeinfo>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "Zevrin.CoreModule/Clock.h"
#include "gameBase/tilemap/GridCoord.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/player/SkillCastParam.h"
#include "gameCore/world/player/states/AbstractState.h"

namespace config {
struct QuestTmpl;
}

namespace tyrsk {

class AutoAttack;
class AutoFight;
class AutoFindNpc;
class AutoNavigate;
class AutoQuest;
class AutoTreasure;
class GameLootItem;
class MoveCast;
class OrderedWalk;
class PlayerMoveTo;
struct BaseRoleSync;
struct NET_SIS_get_role_init_state_att;
struct NET_SIS_goto_new_map;
struct NET_SIS_move_failed;
struct NET_SIS_synchronize_stand;

/// The unit that the player steers. Where other units replay the server's reports, this one runs action states
/// (states/), asks the server for its moves and casts, and holds the target and the running automation.
class CPlayerEntity : public CEntity {
public:
    using StateCode = PlayerStateCode;
    enum class CastError : uint8_t {
        None,
        InCDing,
        MPLacked,
        ItemLacked,
        TargetCannotBeAttacked,
        TargetIsEmpty,
        TargetOutOfRange,
    };
    enum class GoToRangeError : uint8_t {
        successed,  ///< in range already
        teleport,   ///< the goal is on another map
        moving,
        targetPathInvalid,
        collisioningTimeout,
        disableMove,
    };
    class SyncOperation;
    using TemplateIds = std::unordered_set<int32_t>;
    /// Real times, by unit id or skill id.
    using Times = std::unordered_map<int32_t, float>;

    /// As a search budget: the path finder's own.
    static constexpr int32_t kDefaultFindPathTimes = -1;
    static constexpr float kPressStopDistance = 0.01f;

    CPlayerEntity();
    ~CPlayerEntity() override;
    CPlayerEntity* AsPlayer() override { return this; }

    // Setting up, and the frame (CPlayerEntity.cpp)

    /// For any role of the family, which is then parked. `data` is the player's own record, and the order says where
    /// the role stands.
    void InitPlayerRole(GameScene* battleScene, const BaseRoleSync& roleData,
                        const NET_SIS_get_role_init_state_att& data, const NET_SIS_goto_new_map& gotoNewMapData);
    /// Also drops the target.
    void InitPositionRotation(const NET_SIS_goto_new_map& order);
    /// Makes this the role that requests are sent for.
    void InitOperateRoleId();
    void ApplyProperty(const BaseRoleSync& roleData);
    void InitPlayerBuffList();

    /// Steers this unit from now on, and begins the action state that goes with its condition.
    void TakeControl();
    /// Ends whatever it does for the player, and leaves it to the server's reports.
    void ReleaseControl();
    void OnPlayerActorUpdate(float dt);

    // Action states (CPlayerEntityStates.cpp)

    void InitStates();
    void SetupInitState();
    /// The main state, or null.
    AbstractState* State() const { return mainState; }
    /// Neither tests priority. The new state takes over the children.
    void SetState(StateCode stCode);
    void SetState(AbstractState* newState);
    void AddChildState(StateCode stCode);
    void AddChildState(AbstractState* childState);
    void RemoveChildState(AbstractState* childState);
    bool IsInState(StateCode stCode) const { return mainState && mainState == Slot(stCode); }
    bool IsInState(const AbstractState* state) const { return mainState == state; }

    /// Null unless the slot holds a T.
    template <class T = AbstractState>
    T* TryGetState(StateCode stCode, bool& isCurrentState) const {
        T* const state = dynamic_cast<T*>(Slot(stCode));
        isCurrentState = stCode < StateCode::count && state == mainState;
        return state;
    }
    /// Switches unless the main state has the higher priority. `initStateFunc` runs first, also on the main state.
    template <class T>
    bool TryChangeState(StateCode stCode, const std::function<void(T&)>& initStateFunc = {}) {
        T* const state = dynamic_cast<T*>(Slot(stCode));
        if (!state) LogBadSlot(stCode, typeid(T));
        if (!state || !MayEnter(*state)) return false;
        if (initStateFunc) initStateFunc(*state);
        SetState(state);
        return true;
    }

    // Automation (CPlayerEntityLogic.cpp)

    /// Whether the player lies dead, keeps a stall or practises with a partner. If so, it says that nothing can be
    /// ordered until the server ends that.
    bool RefusesOrders() const;
    /// Does not own `next`, which may be null. A player who refuses orders starts nothing.
    void SetLogicState(LogicState* next);
    void StopLogicState() { SetLogicState(nullptr); }
    LogicState* CurrentLogicState() const { return logicState; }
    /// Takes up the journey or the treasure hunt that GameStatic has carried over from the last map; another role's is
    /// forgotten.
    void SetOldLogicState();
    bool IsInAutoFight() const;
    bool IsInAutoQuest() const;
    void StartAutoFight();
    void StartAutoQuest(const config::QuestTmpl* quest_tmpl);
    void StartAutoNavigate(int32_t targetMapId, const Vec3& targetPos);
    /// `postId` is the treasure's map, which must be the present one.
    void StartAutoTreasure(int32_t postId, int64_t treasureN64_serial, const Vec3& treasurePos);
    void StartAutoAttackCurrentTarget(const config::SkillTmpl* skill);
    void StartMoveCastCurrentTarget(const config::SkillTmpl* skill);
    void StartAutoCastLogicState(const config::SkillTmpl* skill);
    void StartAutoAttackTarget(CEntity* tar);
    /// At once, or as soon as the cast is over in which the player is. Not at all during a channel.
    void StartOrderedWalk(const Vec3& goal, float stopDistance, bool passesWaysOut);
    /// False, with the running automation left alone, when there is no way to the NPC. `stopDistance` is not used.
    bool TryStartFindMoveToNpc(int32_t npcTmplId, int32_t posthouseId, float stopDistance, bool openTalk);

    // Choosing a skill (CPlayerEntityAutoSkills.cpp)

    /// The skill to fight with now, or null. It has been prepared.
    const config::SkillTmpl* SelectAutoFightSkill(SkillCastParam& param);
    /// The target itself counts.
    int32_t GetCurrentTargetNearEnemyCount(float r);
    /// Renews at most one buff or summon that is switched on for automatic use.
    void TryAutoUseSkill();
    bool TryAutoUseBuffSkill(const config::SkillTmpl* st);
    bool TryAutoUseSummonSkill(const config::SkillTmpl* st);
    bool IsPetlistContains(int32_t minMonsterId, int32_t maxMonsterId) const;
    /// The first skill of the player's role, or null.
    const config::SkillTmpl* GetNormalAttackSkill() const;
    /// The last active skill against one enemy that could be cast now, or null.
    const config::SkillTmpl* SeletNextAutoAttackSkill() const;

    // What is next to the player (CPlayerEntityNearby.cpp)

    /// Asks for at most one item at the player's feet.
    void TryPickupItem();
    /// Tells how long an item cannot be taken yet.
    void ShowPickupError(TimeSpan lastTime);
    float GetSqrMagnitudeToLootItem(const GameLootItem* item) const;
    void TryShowNearNpc() const;
    static void HideNearNpc();
    void TryShowOperateSkill() const;
    static void HideOperateSkill();

    // Moving (CPlayerEntityMove.cpp)

    /// Null in a scene without one, where the player cannot move.
    GameTilemap* WalkGrid() const;
    /// Dead, dizzy, tied or practising.
    bool disableMove() const;
    CDirection GetOperationControlMoveDirection2D(bool& jog) const;
    bool TryStartOperationMove();
    void OnGroundPointDown(const PointerEvent& event, const Vec3& point);
    void OnGroundPointDownByScreenTouch(const Vec3& point);
    void OnGroundPointDownByMouseRightButton(const Vec3& point);
    void OnGroundPointDownByMouseLeftButton(const Vec3& point);
    /// Both start or re-aim a walk and give null when refused. The first moves the goal off a blocked cell.
    PlayerMoveTo* TryStartMoveTo(const Vec3& p, float stopDistance);
    PlayerMoveTo* TryStartMoveToGridPos(const Vec3& pos, float stopDistance);
    /// The same whatever the main state is; null when the player may not move, or has no walk grid.
    PlayerMoveTo* AimMoveTo(const Vec3& goal, float stopDistance, int32_t maxFindTimes);
    /// To a point that was chosen on a map or in a text: past the ways to other maps, unless it lies on one.
    void WalkToChosenPoint(const Vec3& point, float stopDistance = kPressStopDistance);
    void TryResetPath();
    /// Also forgets a walk that waits for the end of a cast. Whoever is put elsewhere must not run back.
    void StopWalking();

    /// These three start or re-aim a walk whatever the main state is.
    GoToRangeError GoToSkillCastRange(const config::SkillTmpl* skillTmpl, const CEntity* target, float collisionTimeout,
                                      int32_t maxFindTimes);
    GoToRangeError GoToUnitRange(const CEntity* unit, float distance, float collisionTimeout, int32_t maxFindTimes);
    GoToRangeError GoToPointRange(const Vec3& p, float ar, float collisionTimeout, int32_t maxFindTimes);
    /// Starts nothing.
    GoToRangeError GoToMap(int32_t targetMapId) const;

    void InitSyncGridMove();
    /// Announces a step from `g`, unless the last announcement covers it.
    void SyncGridMove(GridCoord g, CDirection dir, bool isWalking);
    void SyncGridMoveStop();
    /// Sends what this frame has queued.
    void PlayerSyncLocalOperation();

    // Skills (CPlayerEntitySkills.cpp). No skill passed here is null.

    CastError CheckSkillCastPrecondition(const config::SkillTmpl* skill, SkillCastParam& param) const;
    /// Aims `param`, and on success starts the skill's cooldown. Unless a request follows, the frame gives that back.
    CastError PrepareSkillCast(const config::SkillTmpl* skill, SkillCastParam& param);
    /// False when the same skill has only just been sent.
    bool RequestCast(const config::SkillTmpl* skillTmpl, const SkillCastParam& param);
    /// Takes the cast that waits in the PlayerController.
    bool TryDoOperationCast();
    void ShowCastErrorTips(const config::SkillTmpl* skill, CastError err) const;
    bool IsOutOfSkillAreaRange(const config::SkillTmpl* st, const CEntity* ga) const;
    static float GetSkillCastRange(const config::SkillTmpl* st);
    /// Starts a cast that the server has confirmed.
    bool TryStartCast(const NET_SIS_skill& data);
    void ExecuteSpecialSkill(int32_t skillSpecificType);
    /// Nothing unless the player is scanning.
    void EndScan();
    void ResetGcd() { gcd = gcdMax; }
    void ResetGcdMax();
    void InterruptPlayerSpell(const skill::NET_SIS_skill_interrupt& data);
    /// Ends the channels of that skill that run as children.
    void TryEndChildState(int32_t skillId);
    /// True when the press of a skill's button has been used up by ending a channel or a state.
    bool TryInterrupCurrentSkill(int32_t pressSkill);
    static void SendInterruptSkill(int32_t skillId);

    // The target and the PK rules (CPlayerEntityTarget.cpp)

    /// Null when there is none, or when it has left the map. May be the player itself.
    CEntity* currentTarget() const { return currentTarget_.Get(); }
    /// Unlike SetCurrentTarget, leaves the panel and the ring as they are.
    void currentTarget(CEntity* tar) { currentTarget_ = tar; }
    void SetCurrentTarget(CEntity* tar, bool isAutoSelect);
    bool IsCanbeEnemyTarget(const CEntity* ga) const;
    /// Whether the fighting mode and the place allow attacks on another player's role, dead or alive.
    bool MayFightRole(const CEntity& role) const { return !IsInSafeArea() && IsEnemyRole(role); }
    static bool IsMyTeammates(int32_t roleId);
    bool IsInSafeArea() const { return n64RoleState & Constants::ERS_SafeArea; }
    /// The player's fighting mode, one of the ERolePK_ modes.
    static int32_t pkMode();
    /// A wild monster.
    bool IsCurrentTargetIsEnemy() const;
    /// Notes who has attacked, whether or not the attack did damage.
    void OnAttackedBy(int32_t unitId);
    void SetCurrentCounterTarget(int32_t targetRoleUnitId);
    bool TrySetCurrentCounterTarget();
    float SqrDistanceTo(const CEntity* ga) const;
    bool IsInArea(const CEntity* ga, float range) const;
    /// `distance` is measured between the two bodies' edges.
    bool IsUnitInAreaRange(float distance, const CEntity* unit) const;

    // Choosing a target (CPlayerEntitySelect.cpp). Each gives the nearest unit that fits, or null; a null set or map
    // stands for no restriction. A unit that a "next" choice took within `sameSelectTimeInterval` is passed over.

    void TryAdjustSkillTarget(const config::SkillTmpl* skillTmpl);
    CEntity* TryAutoSelectSkillTarget(const config::SkillTmpl* skillTmpl);
    CEntity* TryAutoSelectEnemy(float autoLockTargetArea, float sameSelectTimeInterval, int32_t bindingMonster,
                                bool excludeOthersBelongingMonster);
    CEntity* TryAutoSelectOtherRoleEnemy(float autoLockTargetArea, float sameSelectTimeInterval);
    CEntity* TryAutoSelectMonsterEnemy(float autoLockTargetArea, float sameSelectTimeInterval,
                                       const TemplateIds* onlyMonsterTmpls, bool excludeOthersBelongingMonster,
                                       bool isInAutoFight);
    CEntity* TryAutoSelectResources(float autoLockTargetArea, float sameSelectTimeInterval,
                                    const TemplateIds* onlyMonsterTmpls, int32_t bindingMonster, bool isInAutoFight);
    CEntity* TryAutoSelectFriend(float /*autoLockTargetArea*/) { return this; }
    /// Only what can be walked to in a straight line.
    CEntity* TryAutoSelectEnemyInAutoFight(float autoLockTargetArea, const Times* ignoreAttackTargets,
                                           bool excludeOthersBelongingMonster);
    /// These two also make the unit the target.
    bool TryAutoSelectNextEnemyTarget(float sameSelectTimeInterval, bool excludeOthersBelongingMonster);
    bool TryAutoSelectNextMonsterEnemyTarget(float sameSelectTimeInterval, const TemplateIds* onlyMonsterTmpls,
                                             bool excludeOthersBelongingMonster, bool isInAutoFight);
    /// The units on those layers whose bodies reach into the circle. Good until the next call.
    std::span<CEntity* const> UnitsAround(const Vec3& centre, float radius, uint32_t layerMask);

    // The server's reports (CPlayerEntitySync.cpp)

    using CEntity::RemoteSync;
    void RemoteSync(const NET_SIS_role_hp_change& data) override;
    void OnForceMove(const NET_SIS_special_move& data);
    void OnDead(const NET_SIS_role_dead& data);
    void OnRevive(const NET_SIS_role_revive& data);
    void OnRemoteMoveFailed(const NET_SIS_move_failed& data);
    /// Counts only until the first step that the player takes: later reports repeat the player's own stops.
    void OnRemoteStand(const NET_SIS_synchronize_stand& data);
    void OnRemoteRoleStateChanged(const NET_SIS_set_role_state& data);
    /// `attType` is an ActorAttrType.
    void SetPlayerRemoteAttribute(int32_t attType, int32_t attValue);
    void SetupHpPercent();
    void OnLevelUp(const NET_SIS_change_role_level& data);
    void OnPractice();
    void TryRequestPosthouseTeleport(int32_t npcId, int32_t posthouseId);

    int32_t mapId = 0;
    int32_t mapInstanceId = 0;
    /// The global cooldown: seconds left, and its length. Only the skill bar's casts wait for it.
    float gcd = 0;
    float gcdMax = 1;
    bool isAutoSelectCurrentTarget = false;
    /// The skill that an automatic attack starts with.
    const config::SkillTmpl* preCastAutoAttackSkill = nullptr;
    /// The creatures that the player has summoned; GameScene keeps the list.
    std::vector<Ref<CEntity>> petList;

private:
    void OnDestroy() override;

    void InitIdentity(const BaseRoleSync& roleData, const NET_SIS_get_role_init_state_att& data);
    void InitLook(const BaseRoleSync& roleData, const NET_SIS_get_role_init_state_att& data);
    void ShowDeathOnArrival() const;
    void EndStates();
    bool IsInForcedMove() const;

    /// Null for an empty slot and for a code beyond the table.
    AbstractState* Slot(StateCode stCode) const;
    bool MayEnter(const AbstractState& state) const { return !mainState || mainState->priority <= state.priority; }
    static void LogBadSlot(StateCode stCode, const std::type_info& wanted);
    /// The text that says what holds the player, or null.
    const char* WhatHolds() const;
    void UpdateLogicState();

    void WalkToPressedPoint(const Vec3& point);
    GoToRangeError GoToward(const Vec3& goal, float stopDistance, float collisionTimeout, int32_t maxFindTimes);

    CastError AimCast(const config::SkillTmpl& skill, SkillCastParam& param) const;
    CastError AimAtUnit(const config::SkillTmpl& skill, SkillCastParam& param) const;
    CastError AimAtPoint(const config::SkillTmpl& skill, SkillCastParam& param) const;
    void AimInPlace(int32_t targetUnitId, SkillCastParam& param) const;
    bool DoUnitCast(const config::SkillTmpl* skill, SkillCastParam& param);
    template <class State>
    bool StartConfirmedCast(StateCode stCode, const NET_SIS_skill& data, const config::SkillTmpl* skill);
    bool TryStopSkillState(int32_t skillId) const;

    bool IsEnemyRole(const CEntity& role) const;
    bool IsEnemySummon(const CEntity& summon) const;
    bool IsEnemyGuild(int32_t guild) const;
    bool IsAt(const Vec3& point) const;
    float ReachTo(const CEntity& unit, float distance) const;
    float GroundDistanceTo(const Vec3& point) const;
    bool IsAutoSelectEnemy(const CEntity& unit) const;
    template <class Test>
    CEntity* SelectNearest(float radius, uint32_t layerMask, float sameSelectTimeInterval, Test fits);
    bool TakeNextTarget(CEntity* unit);
    void WatchHp();
    void TryEmergencyItem(float oldHpPercent);

    std::array<std::unique_ptr<AbstractState>, static_cast<size_t>(StateCode::count)> states;
    AbstractState* mainState = nullptr;

    // One of each, made on first use. Shared, since GameStatic may keep one beyond this unit's life.
    std::shared_ptr<AutoAttack> logicStateAutoAttack;
    std::shared_ptr<AutoFight> logicStateAutoFight;
    std::shared_ptr<MoveCast> logicStateMoveCast;
    std::shared_ptr<OrderedWalk> orderedWalk;
    std::shared_ptr<AutoQuest> autoQuest;
    std::shared_ptr<AutoFindNpc> autoFindNpc;
    std::shared_ptr<AutoTreasure> autoTreasure;
    std::shared_ptr<AutoNavigate> autoNavigate;
    LogicState* logicState = nullptr;

    // The real times of the last request for an item, and of the last text about one
    float prePickupItemTime = std::numeric_limits<float>::lowest();
    float preShowPickupErrorTime = std::numeric_limits<float>::lowest();

    bool isSteering = false;
    std::unique_ptr<SyncOperation> playerSyncOperation;
    // The last walk that was announced
    GridCoord gridMoveSyncState_start;
    GridCoord gridMoveSyncState_end;
    CDirection gridMoveSyncState_direction = CDirection::None;
    bool gridMoveSyncState_isWalking = false;
    /// The HP of the last frame, and the largest fraction that they have been since they last fell. HP and their
    /// maximum are reported one after the other, in either order, so only a frame's end tells a wound.
    int32_t watchedHp = 0;
    float watchedHpPercent = 0;
    Times preCastSkillTime;
    float prePosthouseTeleportTime = std::numeric_limits<float>::lowest();

    Ref<CEntity> currentTarget_;
    /// The last role that hurt the player, and when.
    int32_t currentCounterRoleTarget = 0;
    float currentCounterRoleTargetSetTime = 0;
    Times autoSelectTargetRecord;
    std::vector<Collider*> colliderCache;
    std::vector<CEntity*> unitsAround;
};

}  // namespace tyrsk
