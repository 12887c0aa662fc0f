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

/// What a building is producing, such as a crop. It passes through stages of equal length.
class GameBuildingProduceItem : public BuildingUnit {
public:
    void InitComponent(GameBuildingNode* node);
    void InitData(const DataPool::BuildPtr& data);
    /// Shows a crop without a building, one cell large, and loads its look.
    void InitData(const config::Forging& forging, const Vec3& pos);
    /// Returns false when this look is already loaded or loading.
    bool LoadShowObject(int32_t buildResId);
    void UpdatePosition(const Vec3& pos);
    void SetTop();

    void OnClicked(const PointerEvent& event, const Vec3& point) override;
    void OnClicked();
    void OnDrag(const PointerEvent& event) override;

    // Except for CreateRegion, these functions do nothing without a skeleton

    void PlayAnim(std::string_view animName, bool isLoop);
    void SetAnimSpeed(float speed);
    bool TrySetFlipX(bool isFlipX);
    /// Applies the skin to these slots only. Logs a missing skin, slot or attachment.
    void SetSkeletonSkin(std::string_view skinName, std::span<const std::string> slots);
    void SetSkeletonSkinAttachment(const Skin& skin, std::string_view slotName);
    /// Restores the default look of some slots, or of all.
    void SetDefaultSkeletonSkin(std::span<const std::string> slots);
    void SetDefaultSkeletonSkin();
    void SetDefaultSkeletonSkinAttachment(std::string_view slotName);
    static std::shared_ptr<const Sprite> CreateRegion(const Bitmap& texture);
    /// Shows the picture in the slot. Returns null when the slot does not exist.
    std::shared_ptr<const Sprite> CreateRegionAttachmentByTexture(std::string_view slotName, const Bitmap& texture);

private:
    void OnUpdate() override { UpdateProduceItem(); }
    void UpdateProduceItem();
    int32_t PhaseNow() const;
    Skeleton* FindSkeleton();
    /// Logs an unknown name and returns -1.
    int FindSlot(std::string_view slotName);
    void Dress(const Skin& over);

    Ref<SkeletonAnimation> baseModelSkeleton;
    Ref<GameBuildingNode> buildingNode;
    Ref<Node> showObject;
    DataPool::BuildPtr buildingData;
    const config::Forging* forgingInfo = nullptr;
    float curProduceTime = 0;
    int32_t phaseCount = 1;
    /// Seconds per stage.
    int32_t phaseProportion = 0;
    int32_t phaseId = -1;
    int32_t showObjectId = 0;
};

}  // namespace tyrsk
