// Updates the world once a frame.
#include <array>
#include <span>

#include "engine/scene/Prefetch.h"
#include "engine/scene/Time.h"
#include "gameBase/HotFix.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/world/entity/AbstractBehaviour.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/effects/GameEffectManager.h"
#include "gameCore/world/entity/overlays/HeadText.h"
#include "gameCore/world/entity/overlays/HpBarDrawer.h"
#include "gameCore/world/entity/overlays/SimpleShadowDrawer.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/ProjectorShadow.h"
#include "gameCore/world/scene/VisualFieldEntity.h"
#include "gameCore/world/scene/areas/GameRedSafeAreaShow.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"
#include "gameCore/world/scene/mapviews/SmallMap.h"
#include "gameCore/world/scene/texts/SceneStallInfo.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk {
namespace {

/// Seconds until the clan's clock advances by one day.
constexpr float forceTimeUpdateLimit = 10;
/// Frames skipped between two redraws of the small map.
constexpr int32_t SMALLMAP_UPDATE_ITV = 3;
/// At most this many names are kept apart. In a larger crowd, the others may overlap.
constexpr size_t kMostNamesApart = 40;
/// Only names within this distance of the view's centre are kept apart. The distance is measured separately in x and z.
constexpr float kNamesSeen = 10;

void PrefetchParts(const CEntity& unit) {
    Prefetch<2 * kCacheLine>(unit.Trans);
    Prefetch<sizeof(GameAvatar)>(unit.avatar);
    Prefetch<sizeof(AbstractBehaviour)>(unit.CurBev());
    Prefetch<sizeof(HeadText)>(unit.headInfo.Get());
}

/// Prefetches the objects to which the unit's parts point.
void PrefetchLooks(const CEntity& unit) {
    if (unit.avatar) unit.avatar->PrefetchModel();
    if (const HeadText* label = unit.headInfo.Get()) Prefetch<kCacheLine>(label->GetNode());
}

/// Draws the shadows and the bars of the units that are not hidden, and keeps their names apart.
class UnitBatches {
public:
    explicit UnitBatches(const SVRCamera& camera)
        : cameraRotation(camera.mTrans->LocalRotation()), centre(camera.GetTargetPosition()) {
        if (bars) bars->BegainDraw(cameraRotation);
        if (blobs) blobs->BegainDraw();
        // Set in every frame, because the settings may change without an event, for example when another role logs in.
        ProjectorShadow::ActiveInstance(projector != nullptr);
        if (projector) projector->BegainDraw(centre);
    }

    void Draw(CEntity& unit) {
        if (unit.shadowLevel != 0 && unit.showShadow) DrawShadow(unit);
        if (HeadText* label = unit.headInfo.Get()) DrawName(*label, unit.Position() - centre);
        if (bars && unit.isShowHpBar) bars->Draw(unit);
    }

    void End() {
        if (bars) bars->EndDraw();
        if (blobs) blobs->EndDraw();
        if (projector) projector->EndDraw();
        HeadText::KeepApart(std::span(names).first(nameCount));
    }

private:
    void DrawName(HeadText& label, const Vec3& offset) {
        label.UpdateRotation(cameraRotation);
        const bool isSeen = std::abs(offset.x) < kNamesSeen && std::abs(offset.z) < kNamesSeen;
        if (isSeen && nameCount < kMostNamesApart) names[nameCount++] = &label;
    }
    void DrawShadow(CEntity& unit) const {
        if (projector && unit.shadowLevel <= shadowSetting) {
            projector->Draw(&unit);
        } else if (blobs) {
            blobs->Draw(unit.Position(), unit.bodyRadius * unit.bodyScale);
        }
    }

    const Quat cameraRotation;
    const Vec3 centre;
    std::array<HeadText*, kMostNamesApart> names;
    size_t nameCount = 0;
    const uint8_t shadowSetting = PlayerSetting::Instance().realTimeShadowLevel;
    HpBarDrawer* const bars = HpBarDrawer::Current();
    SimpleShadowDrawer* const blobs = SimpleShadowDrawer::Current();
    ProjectorShadow* const projector = shadowSetting != 0 ? ProjectorShadow::Instance() : nullptr;
};

}  // namespace

void GameScene::OnUpdate() {
    // LookAtPoint is missing if the load of the map has failed. That error has already been reported.
    if (!LookAtPoint) return;
    const float dt = Time::Delta();
    UpdateForceTime(dt);
    TryAddPlayerActor();  // the role's data arrives in several messages
    if (playerActor) playerActor->OnPlayerActorUpdate(dt);
    LookAtPoint->OnEntityUpdate(dt);
    SceneCamera->UpdateByTarget();

    SmallMap* const smallMap = BeginSmallMap();
    UpdateUnits(dt, smallMap);
    TryTriggerMapConnect();
    UpdateRedSafeAreas(dt);
    if (smallMap) {
        smallMap->EndDraw();
        smallMap->UpdateRedSafeAreas(redSafeAreaList);
    }
    GameEffectManager::Instance().DoUpdate();
    UpdateHotFix(dt);
}

void GameScene::UpdateForceTime(float dt) {
    curforceUpdateTime += dt;
    if (curforceUpdateTime < forceTimeUpdateLimit) return;
    curforceUpdateTime -= forceTimeUpdateLimit;
    ++Cache<ForceRegion>().playerForceData()->time;
}

/// Returns null, except in the frames that redraw the small map.
SmallMap* GameScene::BeginSmallMap() {
    SmallMap* const smallMap = SmallMap::Instance();
    if (!smallMap || !playerActor) return nullptr;
    smallMap->LookAt(playerActor.Get());
    if (UpdateSmallMapWait-- > 0) return nullptr;
    UpdateSmallMapWait = SMALLMAP_UPDATE_ITV;
    smallMap->BegainDraw();
    return smallMap;
}

void GameScene::UpdateUnits(float dt, SmallMap* smallMap) {
    unitWalk.clear();
    for (const auto& [uid, unit] : unitsDic) {
        if (CEntity* alive = unit.Get()) unitWalk.push_back(alive);
    }
    UnitBatches batches(*SceneCamera);
    for (size_t i = 0; i < unitWalk.size(); ++i) {
        if (i + 2 * kLookAhead < unitWalk.size()) {
            Prefetch<sizeof(CEntity)>(unitWalk[i + 2 * kLookAhead]);
            PrefetchParts(*unitWalk[i + kLookAhead]);
            PrefetchLooks(*unitWalk[i + kLookAhead / 2]);
        }
        CEntity* const unit = unitWalk[i];
        if (unit->HadReleased()) continue;
        unit->OnSceneUpdate(dt, frameUpdatedData);
        if (smallMap && unit != playerActor.Get()) smallMap->Draw(unit);
        if (unit->stallInfo) unit->stallInfo->UpdatePosition();
        if (!unit->IsHidden()) batches.Draw(*unit);
    }
    if (smallMap && playerActor) smallMap->Draw(playerActor.Get());  // last, so that a crowd does not cover the dot
    frameUpdatedData.Clear();
    batches.End();
}

void GameScene::UpdateRedSafeAreas(float dt) {
    if (redSafeAreaList.empty()) return;
    for (RedSafeArea& area : redSafeAreaList) area.OnSceneUpdate(dt);
    redSafeAreaShow->Show(redSafeAreaList);
}

void GameScene::UpdateHotFix(float dt) {
    if (invokeHotFixOnGameSceneUpdatedInterval <= 0) return;
    invokeHotFixOnGameSceneUpdatedWait += dt;
    if (invokeHotFixOnGameSceneUpdatedWait <= invokeHotFixOnGameSceneUpdatedInterval) return;
    invokeHotFixOnGameSceneUpdatedWait = 0;
    if (const auto hotFix = HotFix::Current())
        hotFix->InvokeMainMethodWithoutParam(invokeHotFixOnGameSceneUpdatedMethod);
}

}  // namespace tyrsk
