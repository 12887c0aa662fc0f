/*
 * Shows what a building produces as a skeleton whose animation follows the growth stage. InitData
 * works out the stage from the building's data, and the frame update then adds time and plays
 * another animation only when the stage changes. A crop without a building takes its model from
 * the object pool through LoadShowObject and does not grow. The methods for looks reach the
 * skeleton through FindSkeleton, because it may not exist yet, and they change slots by editing a
 * copy of the worn skin and setting it back.
 */
#include "gameCore/home/land/GameBuildingProduceItem.h"

#include <algorithm>
#include <ranges>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/anim/SkeletonAnimation.h"
#include "engine/scene/Time.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/archives/ABObjectPool.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/Forging.h"
#include "gameCore/home/land/EntityOperate.h"
#include "gameCore/home/land/GameBuildingNode.h"
#include "gameCore/home/production/BuildGradeView.h"
#include "gameCore/home/production/Production.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {
namespace {

// The order is the order of growth, because phaseId indexes this array and the names are passed to
// PlayAnim.
constexpr std::string_view kStages[] = {"seed", "sprout", "grow", "fruit", "ripe"};
constexpr int32_t kStageCount = std::size(kStages);
constexpr int32_t kTopOrder = 200;

}  // namespace

void GameBuildingProduceItem::InitComponent(GameBuildingNode* node) {
    buildingNode = node;
}

// Growth

void GameBuildingProduceItem::InitData(const DataPool::BuildPtr& data) {
    // Must come first, because PhaseNow reads buildingData.
    buildingData = data;
    forgingInfo = config::Forging::Find(data->produceId);
    const int32_t needTime = forgingInfo ? forgingInfo->needTime : 0;
    // An empty growth list counts as one stage, which keeps the division below away from zero.
    // More than five stages count as five, so phaseId cannot run past kStages.
    phaseCount = forgingInfo ? std::clamp(int32_t(forgingInfo->plantGrowth.size()), 1, kStageCount) : 1;
    // Integer division: 100 seconds in 3 stages give 33 each. The last stage takes the remaining
    // second, because PhaseNow limits 99 / 33 = 3 to stage 2.
    phaseProportion = needTime / phaseCount;
    curProduceTime = 0;
    // Without both times the growth starts at zero. Otherwise a share of 0.5 of 100 seconds gives
    // 50, and 50 / 33 selects stage 1, "sprout".
    if (forgingInfo && data->endTime != 0 && data->startTime != 0)
        curProduceTime = WorkProgress::Of(*data, *forgingInfo).share * float(needTime);
    phaseId = PhaseNow();
    // Played here unconditionally, because the frame update plays an animation only on a change of
    // stage.
    PlayAnim(kStages[phaseId], true);
}

void GameBuildingProduceItem::UpdateProduceItem() {
    // A crop that was set up without a building has no buildingData, and an end time of 0 stops
    // the growth.
    if (!buildingData || buildingData->endTime == 0) return;
    curProduceTime += Time::Delta() * SpeedOf(*buildingData);
    const int32_t phaseOldId = std::exchange(phaseId, PhaseNow());
    if (phaseId != phaseOldId) PlayAnim(kStages[phaseId], true);
}

// Needs buildingData, which both callers make sure of.
int32_t GameBuildingProduceItem::PhaseNow() const {
    // The shadow of a seed shows the ripe plant.
    if (buildingData->buildId == 0) return kStageCount - 1;
    // The stage length is 0 without a recipe, or when the time is shorter than the number of
    // stages, such as 3 seconds for 5 stages. The plant then stays at stage 0 and nothing is
    // divided by zero.
    return phaseProportion > 0 ? std::clamp(ToInt(curProduceTime) / phaseProportion, 0, phaseCount - 1) : 0;
}

// A crop without a building

void GameBuildingProduceItem::InitData(const config::Forging& forging, const Vec3& pos) {
    forgingInfo = &forging;
    Width = Height = 1;
    Size = Vec2(GameScene::Current()->TileMap->TileSize());
    UpdatePosition(pos);
    LoadShowObject(forging.resId);
}

bool GameBuildingProduceItem::LoadShowObject(int32_t buildResId) {
    // The id is stored before the load starts, so a second request for the same look is dropped
    // and the callback can tell whether its result is still wanted.
    if (std::exchange(showObjectId, buildResId) == buildResId) return false;
    if (showObject) showObject->Destroy();
    ABObjectPool::Instance().Load(Format("plant/{0}", buildResId), this, [=, this](Node* go, const std::string&) {
        // Loads may finish late. After requests for 5 and then 7, the result for 5 no longer
        // matches and is declined. After 5, 7 and 5 again, two results match, and the check of
        // showObject declines the second.
        if (!go || buildResId != showObjectId || showObject) return ABObjectPool::Decline(go);
        showObject = go;
        go->SetParent(Trans);
        go->SetLocalPosition({0, 0.01f, 0});
        go->SetLocalRotation(Euler(90, 0, 0));
        return true;
    });
    return true;
}

void GameBuildingProduceItem::UpdatePosition(const Vec3& pos) {
    Trans->SetPosition(pos);
    if (IsShadow()) EntityOperate::UpdateOperateUIposition(*this);
}

void GameBuildingProduceItem::SetTop() {
    // Reaches only a renderer that is present now, so call this after the look has loaded.
    if (auto* renderer = Trans->FindInChildren<Renderer>()) renderer->SetSortingOrder(kTopOrder);
}

void GameBuildingProduceItem::OnClicked(const PointerEvent&, const Vec3&) {
    if (IsShadow() || !buildingData || GameScene::Current()->SceneMode == Constants::KSceneModeNormal) return;
    // The node tracks one moved building at a time, so the previous move ends before this one
    // starts.
    buildingNode->EndEditing();
    buildingNode->EditBuilding(*buildingData);
}

void GameBuildingProduceItem::OnClicked() {
    BuildGradeView::Show(buildingData);
}

void GameBuildingProduceItem::OnDrag(const PointerEvent& event) {
    buildingNode->DragShadow(*this, event.position, 0);
}

// The skeleton

Skeleton* GameBuildingProduceItem::FindSkeleton() {
    // The search is repeated until it succeeds, because the model may arrive later. Inactive
    // children count too.
    if (!baseModelSkeleton) baseModelSkeleton = Trans->FindInChildren<SkeletonAnimation>(Inactive::Include);
    return baseModelSkeleton && baseModelSkeleton->GetSkeletonData() ? &baseModelSkeleton->GetSkeleton() : nullptr;
}

void GameBuildingProduceItem::PlayAnim(std::string_view animName, bool isLoop) {
    if (Skeleton* skeleton = FindSkeleton()) skeleton->SetAnimation(animName, isLoop);
}

void GameBuildingProduceItem::SetAnimSpeed(float speed) {
    if (Skeleton* skeleton = FindSkeleton()) skeleton->timeScale = speed;
}

bool GameBuildingProduceItem::TrySetFlipX(bool isFlipX) {
    if (!FindSkeleton()) return false;
    Vec3 scale = baseModelSkeleton->GetNode()->LocalScale();
    // Only the sign changes, so repeated calls do not flip back: 0.8 becomes -0.8 and stays -0.8
    // until isFlipX is false.
    scale.x = std::copysign(scale.x, isFlipX ? -1.0f : 1.0f);
    baseModelSkeleton->GetNode()->SetLocalScale(scale);
    return true;
}

int GameBuildingProduceItem::FindSlot(std::string_view slotName) {
    if (!FindSkeleton()) return -1;
    const int slot = FindSkeleton()->Data()->FindSlot(slotName);
    if (slot < 0) Logger::Error("The skeleton of {0} has no slot {1}", Trans->Name(), slotName);
    return slot;
}

void GameBuildingProduceItem::Dress(const Skin& over) {
    // Needs a skeleton; the callers have already found a slot in it. Working on a copy of the worn
    // skin keeps the looks of the other slots.
    Skin worn = FindSkeleton()->GetSkin();
    worn.AddSkin(over);
    FindSkeleton()->SetSkin(worn);
}

void GameBuildingProduceItem::SetSkeletonSkin(std::string_view skinName, std::span<const std::string> slots) {
    if (!FindSkeleton()) return;
    const Skin* skin = FindSkeleton()->Data()->FindSkin(skinName);
    if (!skin) return Logger::Error("The skeleton of {0} has no skin {1}", Trans->Name(), skinName);
    for (const std::string& slot : slots | std::views::reverse) SetSkeletonSkinAttachment(*skin, slot);
}

void GameBuildingProduceItem::SetSkeletonSkinAttachment(const Skin& skin, std::string_view slotName) {
    const int slot = FindSlot(slotName);
    if (slot < 0) return;
    // The copy is cut down to the entries of one slot, so the given skin stays whole for the next
    // slot. If nothing is left, the worn skin does not change.
    Skin part = skin;
    std::erase_if(part.entries, [slot](const Skin::Entry& entry) { return entry.slot != size_t(slot); });
    if (!part.entries.empty()) return Dress(part);
    Logger::Error("The skin {0} of {1} has nothing for the slot {2}", skin.name, Trans->Name(), slotName);
}

void GameBuildingProduceItem::SetDefaultSkeletonSkin(std::span<const std::string> slots) {
    for (const std::string& slot : slots | std::views::reverse) SetDefaultSkeletonSkinAttachment(slot);
}

void GameBuildingProduceItem::SetDefaultSkeletonSkin() {
    if (Skeleton* skeleton = FindSkeleton()) skeleton->SetSkin(Skin());
}

void GameBuildingProduceItem::SetDefaultSkeletonSkinAttachment(std::string_view slotName) {
    const int slot = FindSlot(slotName);
    if (slot < 0) return;
    Skin worn = FindSkeleton()->GetSkin();
    // With its entries gone, the slot falls back to its default look, while the other slots keep
    // theirs.
    std::erase_if(worn.entries, [slot](const Skin::Entry& entry) { return entry.slot == size_t(slot); });
    FindSkeleton()->SetSkin(worn);
}

SpritePtr GameBuildingProduceItem::CreateRegion(const Bitmap& texture) {
    return Sprite::Create(texture, {}, PageGroup::OwnTexture);
}

SpritePtr GameBuildingProduceItem::CreateRegionAttachmentByTexture(std::string_view slotName, const Bitmap& texture) {
    const int slot = FindSlot(slotName);
    if (slot < 0) return nullptr;
    const SpritePtr region = CreateRegion(texture);
    Dress({.entries = {{.slot = size_t(slot), .sprite = region}}});
    return region;
}

}  // namespace tyrsk
