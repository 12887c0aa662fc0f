#include "gameCore/world/entity/companion/FaBaoCourse.h"

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/tables/FabaoTmpl.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

Vec3 OnGround(const std::vector<float>& distances) {
    return {distances.empty() ? 0 : distances[0], 0, distances.size() < 2 ? 0 : distances[1]};
}

}  // namespace

FaBaoCourse FaBaoCourse::Toward(const CEntity& companion, int32_t targetActorId) {
    const config::FabaoTmpl* tmpl = companion.fabaoItemTmpl;
    if (!tmpl) return {};
    if (targetActorId == companion.ownerID) {
        return {.followPose = FollowPose(tmpl->sefFollowType),
                .followDistances = OnGround(tmpl->selfFollowDistance),
                .followSpeed = float(tmpl->followSpped),
                .followIdx = tmpl->fabaoPos,
                .size = tmpl->size,
                .moveType = FabaoMoveType(tmpl->moveBackType),
                .duration = tmpl->moveBackTime};
    }
    return {.followPose = tmpl->enemyFollowTime > 0 ? FollowPose(tmpl->enemyFollowType) : FollowPose::None,
            .followDistances = OnGround(tmpl->enemyDistance),
            .followSpeed = float(tmpl->enemyFollowSpeed),
            .followTime = tmpl->enemyFollowTime,
            .followIdx = tmpl->enemyfabaoPos,
            .size = tmpl->attackSize,
            .moveType = FabaoMoveType(tmpl->moveAttackType),
            .duration = tmpl->moveAttackTime};
}

CEntity* FaBaoCourse::FindTarget(int32_t targetActorId) {
    CEntity* target = GameScene::FindUnit(targetActorId);
    if (!target) Logger::Error("BehaviourMoveBezier can not find targetActorId ");
    return target;
}

}  // namespace tyrsk
