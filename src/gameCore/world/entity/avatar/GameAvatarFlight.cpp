// Take-off and landing, the drawing order of the parts, and positions on the body.

#include "engine/anim/SkeletonAnimation.h"
#include "engine/scene/Tween.h"
#include "gameBase/CTools.h"
#include "gameConfigs/Constants.h"
#include "gameCore/world/entity/SortLayerAdapter.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameCore/world/entity/avatar/GameAvatarConfig.h"
#include "gameCore/world/scene/LayerHelper.h"

namespace tyrsk {
namespace {

constexpr float kFlyHeight = 1;
constexpr float kLiftSeconds = 0.2f;
constexpr float kFlyingHeadRootGap = 0.5f;

enum BuffEffectPlace { kAtMiddle = 1, kAtTop = 2 };

}  // namespace

bool GameAvatar::IsFlying() const {
    return dwAvaterState & Constants::ES_Special;
}

void GameAvatar::SetState(int32_t state) {
    const bool isFlying = state & Constants::ES_Special;
    if (isFlying == IsFlying()) return;

    showFlyProcess = true;
    dwAvaterState = state;
    slots[kReplacementSlotMount].wanted = isFlying ? GetDisplayReplacement(kReplacementSlotMount) : 0;
    ResetReplacement(kReplacementSlotMount);
}

void GameAvatar::SetFlyByState() {
    const std::string_view layerName = IsFlying() || IsOwnerFlying() ? LayerHelper::SkyOrder : LayerHelper::PlayerOrder;
    SetLayer(layerName);
    SetCompanionsLayer(layerName);
    Lift(HeadRoot(), bodyHeight * bodyScale() + kFlyingHeadRootGap);
    Lift(baseModel.Get(), 0);
}

Node* GameAvatar::HeadRoot() const {
    return GetNode()->Find("headUIRoot");
}

/// Sets the height of a node. Only the first node after a take-off or a landing slides, all others jump.
void GameAvatar::Lift(Node* node, float restingHeight) {
    if (!node) return;
    const float end = restingHeight + (IsFlying() ? kFlyHeight : 0);
    if (!std::exchange(showFlyProcess, false)) return node->SetLocalPosition({0, end, 0});

    Tween::StopAll(node);
    node->SetLocalPosition({0, restingHeight + (IsFlying() ? 0 : kFlyHeight), 0});
    Tween::LocalMoveY(node, end, kLiftSeconds);
}

void GameAvatar::SetLayer(std::string_view layerName) {
    if (!baseModel || layerName == SortingLayerName()) return;
    for (auto* adapter : baseModel->AllInChildren<SortLayerAdapter>()) {
        adapter->SetOrderName(layerName);
        adapter->Init();
    }
}

std::string_view GameAvatar::SortingLayerName() const {
    return baseModelSkeleton ? baseModelSkeleton->SortingLayerName() : LayerHelper::PlayerOrder;
}

void GameAvatar::SetUpRenderers(int idx) {
    Node* object = slots[idx].object.Get();
    CTools::ChangeAllChildRenderNodeLayer(object, GetNode()->Layer());
    for (Renderer* renderer : object->AllInChildren<Renderer>()) renderer->SetEnabled(!hidden);

    // The body's SortLayerAdapter is on the skeleton's node, so that it does not sort the attached parts. They have
    // their own adapters.
    const bool isBody = idx == kReplacementSlotBaseModel;
    Node* ordered = isBody && baseModelSkeleton ? baseModelSkeleton->GetNode() : object;
    auto* adapter = ordered->GetOrAdd<SortLayerAdapter>();
    adapter->SetOrderName(isBody ? LayerHelper::PlayerOrder : SortingLayerName());
    adapter->SetOrderOffset(GetOrderOffset(idx));
    adapter->SetRenderOrderTrans(GetNode());
}

int GameAvatar::GetOrderOffset(int pos) const {
    const Node* attachNode = GetAttachTransform(pos);
    if (!attachNode || !baseModelSkeleton) return 0;
    return attachNode->SiblingIndex() - baseModelSkeleton->GetNode()->SiblingIndex();
}

float GameAvatar::bodyScale() const {
    return baseModel ? baseModel->LocalScale().x : 1;
}

Node* GameAvatar::GetAttachTransform(int pos) const {
    return baseModelAvatarConfig ? baseModelAvatarConfig->AttachNode(pos) : nullptr;
}

Vec3 GameAvatar::PositionOf(const Node* place) const {
    return (place ? place : GetNode())->Position();
}

Vec3 GameAvatar::GetAttachPosition(int pos) const {
    return PositionOf(GetAttachTransform(pos));
}

Vec3 GameAvatar::GetBuffEffectPosition(int kind) const {
    const float share = kind == kAtTop ? 1 : kind == kAtMiddle ? 0.5f : 0;
    return GetNode()->Position() + Vec3(0, bodyHeight * share * bodyScale(), 0);
}

Vec3 GameAvatar::GetBallisticCastPosition(int startPositionType) const {
    return PositionOf(baseModelAvatarConfig ? baseModelAvatarConfig->CastNode(startPositionType) : nullptr);
}

Vec3 GameAvatar::GetBallisticHitPosition() const {
    return PositionOf(baseModelAvatarConfig ? baseModelAvatarConfig->ballisticHitPosition.Get() : nullptr);
}

}  // namespace tyrsk
