#pragma once

#include <span>
#include <string>
#include <string_view>

#include "gameCore/data/DataPool.h"
#include "gameCore/world/entity/BuildingUnit.h"

namespace config {
struct Forging;
}

namespace engine {
class Bitmap;
class Skeleton;
class SkeletonAnimation;
class Sprite;
struct Skin;
}  // namespace engine

namespace tyrsk {

class GameBuildingNode;

/// What a building is producing: a crop, which passes through equal stages as its time runs.
class GameBuildingProduceItem : public BuildingUnit {
public:
    void InitComponent(GameBuildingNode* node);
    void InitData(const DataPool::BuildPtr& data);
    /// A crop by itself, one cell large, which loads its own look.
    void InitData(const config::Forging& forging, const Vec3& pos);
    /// False when that look is loaded or loading already.
    bool LoadShowObject(int32_t buildResId);
    void UpdatePosition(const Vec3& pos);
    void SetTop();

    void OnClicked(const PointerEvent& event, const Vec3& point) override;
    void OnClicked();
    void OnDrag(const PointerEvent& event) override;

    // The skeleton. Without one these do nothing.

    void PlayAnim(std::string_view animName, bool isLoop);
    void SetAnimSpeed(float speed);
    bool TrySetFlipX(bool isFlipX);
    /// Dresses only these slots from the skin. What is missing is logged.
    void SetSkeletonSkin(std::string_view skinName, std::span<const std::string> slots);
    void SetSkeletonSkinAttachment(const Skin& skin, std::string_view slotName);
    /// Back to the set-up look, for some slots or for all.
    void SetDefaultSkeletonSkin(std::span<const std::string> slots);
    void SetDefaultSkeletonSkin();
    void SetDefaultSkeletonSkinAttachment(std::string_view slotName);
    static std::shared_ptr<const Sprite> CreateRegion(const Bitmap& texture);
    /// Shows the picture in the slot, which may be any: a skeleton has no meshes. Null when there is no such slot.
    std::shared_ptr<const Sprite> CreateRegionAttachmentByTexture(std::string_view slotName, const Bitmap& texture);

private:
    void OnUpdate() override { UpdateProduceItem(); }
    void UpdateProduceItem();
    int32_t PhaseNow() const;
    Skeleton* FindSkeleton();
    /// Logs and gives -1 for an unknown name.
    int FindSlot(std::string_view slotName);
    void Dress(const Skin& over);

    Ref<SkeletonAnimation> baseModelSkeleton;
    Ref<GameBuildingNode> buildingNode;
    Ref<Node> showObject;
    DataPool::BuildPtr buildingData;
    const config::Forging* forgingInfo = nullptr;
    float curProduceTime = 0;
    int32_t phaseCount = 1;
    /// Seconds a stage.
    int32_t phaseProportion = 0;
    int32_t phaseId = -1;
    int32_t showObjectId = 0;
};

}  // namespace tyrsk
