#pragma once

#include "gameConfigs/tables/BuildingInfo.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/world/entity/BuildingUnit.h"

namespace tyrsk {

class GameBuilding;
class GameBuildingNode;

/// A building on the home map, or the shadow: the preview of what the player is placing.
class GameBuildingItem : public BuildingUnit {
public:
    /// The shadow is drawn above its footprint, by this fraction of the footprint's depth.
    static constexpr float kShadowRaise = 0.3f;

    /// Must be called before InitData.
    void InitComponent(GameBuildingNode* node);
    /// Shows a placed building. Its `typeId` must be in BuildingInfo.
    void InitData(const DataPool::BuildPtr& data);
    /// Shows the shadow, the preview of what the player is placing.
    void InitData(const config::BuildingInfo& info, const Vec3& pos, int32_t produceId);
    void UpdatePosition(const Vec3& pos);
    void UpdateBuilding();

    const config::BuildingInfo& BuildingInfo() const { return buildingingInfo; }
    const DataPool::BuildPtr& BuildData() const { return buildingData; }
    /// False for a seed or a formation.
    bool IsBuilding() const { return buildingingInfo.id >= DataPool::kGradesPerKind; }

    void OnClicked(const PointerEvent& event, const Vec3& point) override;
    void OnDrag(const PointerEvent& event) override;
    void OnGroundPointDown(const PointerEvent& event, const Vec3& point) override;

private:
    void Become(const config::BuildingInfo& info, const Vec3& pos);
    /// Returns false when this look is already loaded or loading.
    bool LoadShowObject(int32_t buildResId);
    bool OnLoadFinish(Node* go, int32_t buildResId);
    void DestoryShowObject();
    void OpenWindow();

    DataPool::BuildPtr buildingData;
    /// A copy, because the build list creates a temporary record for each seed and formation.
    config::BuildingInfo buildingingInfo;
    Ref<GameBuildingNode> buildingNode;
    Ref<GameBuilding> building;
    int32_t showObjectId = 0;
};

}  // namespace tyrsk
