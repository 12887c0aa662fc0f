// Moves the player and reports the steps to the server.
#include "engine/scene/Time.h"
#include "engine/system/Platform.h"
#include "engine/ui/PointerEvents.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/RequestedWalk.h"
#include "gameCore/world/player/SyncOperation.h"
#include "gameCore/world/player/hud/TargetPoint.h"
#include "gameCore/world/player/states/PlayerMove.h"
#include "gameCore/world/player/states/PlayerMoveTo.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {
namespace {

using GoToRangeError = CPlayerEntity::GoToRangeError;

constexpr int32_t kImmobileStates =
    Constants::ES_Dead | Constants::ES_Dizzy | Constants::ES_Tie | Constants::ES_Practice;
/// The maximum distance from the player to the end point of a walk message, in world units.
constexpr float gridMoveSyncState_predictedDistance = 1.44f;

}  // namespace

GameTilemap* CPlayerEntity::WalkGrid() const {
    return Scene ? Scene->TileMap.Get() : nullptr;
}

bool CPlayerEntity::disableMove() const {
    return dwState & kImmobileStates;
}

// Joystick

CDirection CPlayerEntity::GetOperationControlMoveDirection2D(bool& jog) const {
    const PlayerController* controller = PlayerController::Current();
    const CDirection direction = controller ? controller->GetControlMoveDirection2D(jog) : CDirection::None;
    jog = direction != CDirection::None && jog && GAMECFG::Instance().enableMoveWalk;
    return direction;
}

bool CPlayerEntity::TryStartOperationMove() {
    if (disableMove()) return false;
    bool walking = false;
    const CDirection direction = GetOperationControlMoveDirection2D(walking);
    if (direction == CDirection::None) return false;
    return TryChangeState<PlayerMove>(StateCode::move,
                                      [=](PlayerMove& move) { move.InitDirection(direction, walking); });
}

// Clicks and taps on the ground

void CPlayerEntity::OnGroundPointDown(const PointerEvent& event, const Vec3& point) {
    if (!Platform::IsWindows()) {
        OnGroundPointDownByScreenTouch(point);
    } else if (event.button == MouseButton::Left) {
        OnGroundPointDownByMouseLeftButton(point);
    } else if (event.button == MouseButton::Right) {
        OnGroundPointDownByMouseRightButton(point);
    }
}

void CPlayerEntity::OnGroundPointDownByScreenTouch(const Vec3& point) {
    WalkToPressedPoint(point);
    SetCurrentTarget(nullptr, false);
}

void CPlayerEntity::OnGroundPointDownByMouseRightButton(const Vec3& point) {
    WalkToPressedPoint(point);
}

void CPlayerEntity::OnGroundPointDownByMouseLeftButton(const Vec3&) {
    SetCurrentTarget(nullptr, false);
}

void CPlayerEntity::WalkToPressedPoint(const Vec3& point) {
    if (ShowTipIfBlocked()) return;
    StopLogicState();
    if (TargetPoint* marker = TargetPoint::Instance()) marker->Show(point);
    if (!PlayerController::IsJoystickHeld() && PlayerSetting::Instance().isOpenClickMove) {
        StartRequestedWalk(point, kPressStopDistance, false);
    }
}

// Walking to a point

void CPlayerEntity::WalkToChosenPoint(const Vec3& point, float stopDistance) {
    if (ShowTipIfBlocked()) return;
    StopLogicState();
    StartRequestedWalk(point, stopDistance, true);
}

PlayerMoveTo* CPlayerEntity::TryStartMoveTo(const Vec3& p, float stopDistance) {
    const Vec3 goal = Scene->ModifyGroundPosition(p.x, p.z);
    return IsAt(goal) ? nullptr : TryStartMoveToGridPos(goal, stopDistance);
}

PlayerMoveTo* CPlayerEntity::TryStartMoveToGridPos(const Vec3& pos, float stopDistance) {
    if (!MayEnter(*Slot(StateCode::moveTo))) return nullptr;
    return AimMoveTo(pos, stopDistance, kDefaultFindPathTimes);
}

PlayerMoveTo* CPlayerEntity::AimMoveTo(const Vec3& goal, float stopDistance, int32_t maxFindTimes) {
    bool isCurrentState = false;
    auto* const moveTo = TryGetState<PlayerMoveTo>(StateCode::moveTo, isCurrentState);
    if (!moveTo || !WalkGrid() || disableMove()) return nullptr;
    if (isCurrentState) {
        moveTo->UpdatePath(goal, stopDistance, maxFindTimes);
    } else {
        moveTo->InitPath(goal, stopDistance, maxFindTimes);
        // Does not start a walk that would end at once: it would still report a stop to the server, and an automation
        // would repeat it in every frame.
        const bool isThere = WalkGrid()->GetGridCoord(Position()) == moveTo->TargetGrid();
        if (!moveTo->PathInvalid() && !isThere && MoveSpeed() > 0) SetState(moveTo);
    }
    return moveTo;
}

void CPlayerEntity::StopWalking() {
    if (logicState == requestedWalk.get()) StopLogicState();
    if (IsInState(StateCode::move) || IsInState(StateCode::moveTo)) SetState(StateCode::idle);
}

void CPlayerEntity::TryResetPath() {
    if (auto* moveTo = dynamic_cast<PlayerMoveTo*>(mainState)) moveTo->UpdatePath();
}

GoToRangeError CPlayerEntity::GoToSkillCastRange(const config::SkillTmpl* skillTmpl, const CEntity* target,
                                                 float collisionTimeout, int32_t maxFindTimes) {
    if (disableMove()) return GoToRangeError::disableMove;
    if (!IsOutOfSkillAreaRange(skillTmpl, target)) return GoToRangeError::successed;
    return GoToward(target->Position(), GetSkillCastRange(skillTmpl), collisionTimeout, maxFindTimes);
}

GoToRangeError CPlayerEntity::GoToUnitRange(const CEntity* unit, float distance, float collisionTimeout,
                                            int32_t maxFindTimes) {
    return GoToPointRange(unit->Position(), ReachTo(*unit, distance), collisionTimeout, maxFindTimes);
}

GoToRangeError CPlayerEntity::GoToPointRange(const Vec3& p, float ar, float collisionTimeout, int32_t maxFindTimes) {
    if (disableMove()) return GoToRangeError::disableMove;
    if (GroundDistanceTo(p) <= ar) return GoToRangeError::successed;
    return GoToward(p, ar, collisionTimeout, maxFindTimes);
}

GoToRangeError CPlayerEntity::GoToMap(int32_t targetMapId) const {
    if (disableMove()) return GoToRangeError::disableMove;
    return targetMapId == Scene->SceneMapId ? GoToRangeError::successed : GoToRangeError::teleport;
}

GoToRangeError CPlayerEntity::GoToward(const Vec3& goal, float stopDistance, float collisionTimeout,
                                       int32_t maxFindTimes) {
    const bool wasMoving = IsInState(StateCode::moveTo);
    const PlayerMoveTo* moveTo = AimMoveTo(goal, stopDistance, maxFindTimes);
    if (!moveTo || moveTo->PathInvalid()) return GoToRangeError::targetPathInvalid;
    if (wasMoving && collisionTimeout < moveTo->collisioningLastTime) return GoToRangeError::collisioningTimeout;
    return GoToRangeError::moving;
}

// Reports to the server

void CPlayerEntity::InitSyncGridMove() {
    gridMoveSyncState_start = gridMoveSyncState_end = {};
    gridMoveSyncState_direction = CDirection::None;
    gridMoveSyncState_isWalking = false;
}

void CPlayerEntity::SyncGridMove(GridCoord g, CDirection dir, bool isWalking) {
    if (dir == gridMoveSyncState_direction && isWalking == gridMoveSyncState_isWalking &&
        GameTilemap::IsGridInLine(gridMoveSyncState_start, gridMoveSyncState_end, g)) {
        return;
    }
    const GameTilemap& grid = *WalkGrid();
    grid.Raycast(g, dir, gridMoveSyncState_predictedDistance, gridMoveSyncState_end);
    gridMoveSyncState_start = g;
    gridMoveSyncState_direction = dir;
    gridMoveSyncState_isWalking = isWalking;
    playerSyncOperation->PushWalk(grid.GetGridCenterPositionByGridCoord(gridMoveSyncState_end),
                                  CDirectionHelper::ConvertToV3Value(dir), mapId, mapInstanceId, isWalking);
}

void CPlayerEntity::SyncGridMoveStop() {
    const GameTilemap* grid = WalkGrid();
    if (!grid) return;
    // The servers expect the quaternion's x and z here, although they are not a direction.
    const Vec3 facing{Rotation().x, 0, Rotation().z};
    playerSyncOperation->PushStand(grid->GetGridCenterPosition(Position().x, Position().z), facing, mapId,
                                   mapInstanceId);
}

void CPlayerEntity::PlayerSyncLocalOperation() {
    int32_t castSkillId = 0;
    if (playerSyncOperation->SyncLocalToRemote(castSkillId) && castSkillId != 0) {
        preCastSkillTime[castSkillId] = Time::Real();
    }
    playerSyncOperation->GiveBackUnusedCooldowns();
}

}  // namespace tyrsk
